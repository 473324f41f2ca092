// The robot's blocks. Their inputs, choices and Python come from the application's table of calls; the words from "page_block_…".
import { Order } from "blockly/python";
import { text } from "../common/kit.js";
import { callNamed, describe, literal } from "../python/calls.js";

export const colours = {
  red: [255, 0, 0], orange: [255, 110, 0], yellow: [255, 220, 0], green: [0, 255, 0], blue: [0, 80, 255], purple: [190, 60, 255],
  white: [255, 255, 255], off: [0, 0, 0],
};

const directions = { forward: 0, back: 180, left: -90, right: 90 };

/** Most languages have other words for a side of the robot than for a way to drive. */
const sideWords = { back: "rear", left: "left_side", right: "right_side" };

const choice = (words, renamed = {}) =>
  ({ type: "field_dropdown", options: words.map(word => [text(`page_word_${renamed[word] ?? word}`), word]) });

const things = () => ({
  type: "field_dropdown",
  options: [...choice(["marker", "person"]).options, ...[..."ABCD123456789"].map(sign => [`${text("page_word_marker")} ${sign}`, sign])],
});

/** Python for the list of what is seen of the thing that a block names, nearest first. */
function seen(block) {
  const thing = block.getFieldValue("thing");
  return { marker: "robot.markers()", person: "robot.people()" }[thing] ?? `[m for m in robot.markers() if m.name == "${thing}"]`;
}

/** One of the two numbers that a call gives. */
const half = (call, words) => ({
  call,
  output: "Number",
  places: () => ({ part: choice(words) }),
  code: block => `robot.${call}()[${words.indexOf(block.getFieldValue("part"))}]`,
});

const namedColour = {
  category: "lights", call: "lights", tip: "colour", places: () => ({ colour: choice(Object.keys(colours)) }),
  values(block) {
    const [red, green, blue] = colours[block.getFieldValue("colour")];
    return { red, green, blue };
  },
};

/**
 * A block's words have a place for each parameter that it shows. Where that is not enough, an entry has:
 * `numbers` to start with, further `places`, `values` that they make of parameters, or `code` of its own.
 * `tip` names its text "page_tip_…", where that of the call would speak of Python or of other inputs.
 */
export const robotBlocks = {
  drive: {
    category: "chassis", tip: "drive", numbers: { metres: 1 }, places: () => ({ way: choice(Object.keys(directions)) }),
    values: block => ({ direction: directions[block.getFieldValue("way")] }),
  },
  turn: { category: "chassis", tip: "turn", numbers: { degrees: 90 } },
  turn_left: {
    category: "chassis", call: "turn", tip: "turn", numbers: { degrees: 90 },
    values: (block, given) => ({ degrees: `-(${given.degrees})` }),
  },
  roll: { category: "chassis", numbers: { forward: 0.5 } },
  halt: { category: "chassis" },
  position: { category: "chassis", ...half("position", ["forward", "right"]) },
  heading: { category: "chassis", output: "Number" },

  look: { category: "gimbal", numbers: { yaw: 45, pitch: 0 } },
  look_at: {
    category: "gimbal", places: () => ({ thing: things() }),
    code: block => `for thing in ${seen(block)}[:1]: robot.look_at(thing)`,
  },
  lead: { category: "gimbal" },
  gimbal: { category: "gimbal", ...half("gimbal", ["yaw", "pitch"]) },

  fire: { category: "blaster" },

  colour: namedColour,
  colour_at: namedColour,
  lights: { category: "lights", numbers: { red: 0, green: 200, blue: 255 } },

  sees: {
    category: "vision", call: "markers", tip: "sees", output: "Boolean", places: () => ({ thing: things() }),
    code: block => `bool(${seen(block)})`,
  },
  distance: {
    category: "vision", call: "markers", tip: "distance", output: "Number", places: () => ({ thing: things() }),
    code: block => `next((thing.distance for thing in ${seen(block)}), 0)`,
  },
  markers: { category: "vision", tip: "markers", output: "Number", code: () => "len(robot.markers())" },
  people: { category: "vision", tip: "people", output: "Number", code: () => "len(robot.people())" },

  wait: { category: "control", numbers: { seconds: 1 } },
  clock: { category: "start", output: "Number" },

  sound: { category: "sound" },
  note: { category: "sound", numbers: { pitch: 0 } },

  hit: { category: "armour", tip: "hit", output: "Boolean", code: () => "bool(robot.hit())" },
  hit_side: {
    category: "armour", call: "hit", tip: "hit_side", output: "Boolean",
    places: () => ({ side: choice(["front", "back", "left", "right", "head"], sideWords) }),
    code: block => `(robot.hit() == "${block.getFieldValue("side")}")`,
  },
  health: { category: "armour", output: "Number" },
};

const callOf = name => callNamed(robotBlocks[name].call ?? name);

const words = name => text(`page_block_${name}`);

const shownParameters = name => callOf(name).parameters.filter(parameter => words(name).includes(`{${parameter.name}}`));

/** What a number block inside a robot's block stands for; undefined for any other block. */
export function parameterOf(block) {
  const parent = block?.type === "math_number" ? block.getParent() : null, name = parent?.type.replace(/^robot_/, "");
  if (!(parent?.type.startsWith("robot_") && name in robotBlocks)) return undefined;
  return callOf(name).parameters.find(parameter => parent.getInputTargetBlock(parameter.name) === block);
}

/** The numbers that a new block holds, by its inputs. */
export const startNumbers = name => Object.fromEntries(shownParameters(name).filter(({ kind }) => kind === "Number")
  .map(parameter => [parameter.name, robotBlocks[name].numbers?.[parameter.name] ?? parameter.default]));

function placeFor({ kind, choices }) {
  if (kind === "Number") return { type: "input_value", check: "Number" };
  return kind === "Flag" ? choice(["steady", "blinking"]) : choice(choices, sideWords);
}

/** What `define` needs to know of a robot's block. */
export function robotDefinition(name) {
  const { category, output, places, tip } = robotBlocks[name];
  const fromCall = Object.fromEntries(shownParameters(name).map(parameter => [parameter.name, placeFor(parameter)]));
  const tooltip = tip ? text(`page_tip_${tip}`) : describe(callOf(name));
  return { words: words(name), category, output, places: { ...fromCall, ...places?.() }, tooltip };
}

function argument(block, python, { name, kind }, usual) {
  if (kind === "Number") return python.valueToCode(block, name, Order.NONE) || usual;
  const word = block.getFieldValue(name);
  return literal(kind === "Flag" ? word === "blinking" : word);
}

/** The call with its needed arguments in order, and by name those that differ from their defaults. */
function callCode(name, block, python) {
  const call = callOf(name), usual = startNumbers(name);
  const given = Object.fromEntries(shownParameters(name).map(it => [it.name, argument(block, python, it, usual[it.name])]));
  Object.assign(given, robotBlocks[name].values?.(block, given));
  const written = call.parameters.flatMap(({ name, default: usual }) =>
    usual === null ? `${given[name]}` : name in given && `${given[name]}` !== literal(usual) ? `${name}=${given[name]}` : []);
  return `robot.${call.name}(${written.join(", ")})`;
}

export const robotGenerator = name => (block, python) => {
  const { code, output } = robotBlocks[name], written = code?.(block) ?? callCode(name, block, python);
  return output ? [written, Order.FUNCTION_CALL] : `${written}\n`;
};
