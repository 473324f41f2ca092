// The five lessons. A step starts with some blocks, offers a few more, and has a goal: a pattern for the Python that they make.
// Its texts are page_lesson_LESSON_STEP with _title and _hint, and its picture is pictures/LESSON-STEP.jpg.
import { apart, block, program, repeat, robot } from "../blocks/notation.js";
import { text } from "../common/kit.js";

const colour = name => robot("colour", {}, { colour: name });
const wait = seconds => robot("wait", { seconds });
const note = pitch => robot("note", { pitch });
const sound = name => robot("sound", {}, { name });
const turn = degrees => robot("turn", { degrees });

function lights() {
  const green = [colour("green"), wait(2)], greeting = [colour("green"), sound("hello"), wait(2)];
  // The first goal wants a light that is not 0, 0, 0 and a wait on some later line. The last goal
  // is an object with its own test(), which is all that reachesGoal() calls: notes 0, 4 and 7 make
  // a set of 3, the same note three times makes 1, and no note at all makes an empty set.
  return [
    { start: [wait(2)], tools: [colour("green")], goal: /lights\((?!0, 0, 0).*\n(.*\n)*robot\.wait/, solution: green },
    { start: green, tools: [sound("hello")], goal: /robot\.sound/, solution: greeting },
    {
      start: greeting, tools: [note(0), colour("blue")], solution: [...greeting, note(0), note(4), note(7)],
      goal: { test: code => new Set(code.match(/note\(\d+/g)).size >= 3 },
    },
  ];
}

function square() {
  const drive = robot("drive"), corner = [drive, turn(90)];
  // The first goal is anchored at both ends, so one drive of 1 must be the whole program. The
  // others take a turn of 90 or -90, and the loop takes drive and turn in either order but nothing
  // after them.
  return [
    { start: [], tools: [drive], goal: /^robot\.drive\(1(, speed=[^,]*)?\)\n$/, solution: [drive] },
    { start: [drive, turn(30)], tools: [drive], goal: /drive\(.*\nrobot\.turn\(-?90\)/, solution: corner },
    {
      start: corner, tools: [repeat(2)], solution: [repeat(4, ...corner)],
      goal: /range\(4\):\n( +robot\.drive.*\n +robot\.turn\(-?90\)| +robot\.turn\(-?90\)\n +robot\.drive.*)\n$/,
    },
  ];
}

function count() {
  // The blocks below share this one object, so they all mean the same variable.
  const VAR = { id: "count", name: text("page_lesson_count_variable") }, variables = [VAR];
  const change = block("math_change", { DELTA: 1 }, { VAR }), get = block("variables_get", {}, { VAR });
  const set = value => block("variables_set", { VALUE: value }, { VAR });
  const counting = [repeat(8, note(0), change)], climbing = [repeat(8, note(get), change)];
  // The spaces that the first goal asks for put the change inside the loop, as a statement outside
  // has no indent left. The last goal needs the variable set to 12 on the line right before the
  // loop.
  return [
    { start: [repeat(8, note(0))], tools: [change], goal: /^ +variable_\S+ \+= 1$/m, solution: counting },
    { start: counting, tools: [get], goal: /^(?=[^]* \+= )[^]* robot\.note\(variable_/, solution: climbing },
    { start: climbing, tools: [set(0)], goal: /^variable_\S+ = 12\nfor [^]*note\(variable_/m, solution: [set(12), ...climbing] },
  ].map(step => ({ ...step, variables }));
}

function hit() {
  const roll = robot("roll", { forward: -0.8 }), halt = robot("halt");
  const bump = [roll, block("wait_until", { condition: robot("hit") }), halt], alarm = [...bump, colour("red"), sound("alarm"), wait(1)];
  // The first goal needs the minus sign, so the robot must roll backwards. The lookaheads of the
  // second accept light and sound in either order after the hit. In the third, [\d.]+ has no place
  // for a minus, so only driving forwards counts.
  return [
    { start: [roll, block("wait_until"), halt], tools: [robot("hit")], goal: /roll\(-.*\nwhile not bool\(robot\.hit/, solution: bump },
    {
      start: [...bump, wait(1)], tools: [colour("red"), sound("alarm")], solution: alarm,
      goal: /robot\.hit(?=[^]*robot\.lights)(?=[^]*robot\.sound)/,
    },
    { start: alarm, tools: [robot("drive")], goal: /robot\.hit[^]*drive\([\d.]+(, speed=[^,]*)?\)/, solution: [...alarm, robot("drive")] },
  ];
}

function marker() {
  const drive = robot("drive"), aim = robot("look_at"), fire = robot("fire");
  // The last goal wants the condition on the line right after a drive, with look_at and then fire
  // indented below it.
  return [
    { start: [drive], tools: [aim], goal: /drive[^]*markers\(\).*look_at/, solution: [drive, aim] },
    { start: [drive, aim], tools: [fire], goal: /markers\(\).*look_at[^]*robot\.fire\((?!shots=0\))/, solution: [drive, aim, fire] },
    {
      start: [drive, aim, fire], tools: [block("controls_if"), robot("sees")],
      goal: /drive.*\nif bool\(.*markers\(\).*:\n +.*look_at.*\n +robot\.fire/,
      solution: [drive, block("controls_if", { IF0: robot("sees"), DO0: [aim, fire] })],
    },
  ];
}

/**
 * Texts are read at the call, so the language must be set before. A step's name comes from its
 * place, as in square-2, and work and progress are stored under it: moving a step would attach
 * them to another. The parts of the start that equal a tool, compared as JSON, are left out of
 * given.
 */
export const lessons = () => Object.entries({ lights, square, count, hit, marker }).map(([name, steps]) => ({
  name,
  title: text(`page_lesson_${name}`),
  steps: steps().map(({ start, solution, variables, ...step }, i) => ({
    ...step,
    name: `${name}-${i + 1}`,
    key: `page_lesson_${name}_${i + 1}`,
    start: program(start, variables),
    given: start.flatMap(apart).filter(one => !step.tools.some(tool => JSON.stringify(tool) === JSON.stringify(one))),
    solution: program(solution, variables),
  })),
}));

/** Goals see only the statements under "When program starts", without their marks and the indent of main(). */
export function reachesGoal(step, pythonCode) {
  const lines = pythonCode.slice(pythonCode.indexOf("def main():")).split("\n");
  // Without a mark findIndex gives -1, and slice(-1, -3) is empty, so none of the goals is
  // reached.
  const statements = lines.slice(lines.findIndex(line => line.includes("# block")), -3).filter(line => !/^ *# block/.test(line));
  // Cutting four characters leaves a loop's body indented by the rest, which goals use to tell
  // inside from outside. Each line ends in \n, as goals that end in \n$ expect.
  return step.goal.test(statements.map(line => `${line.slice(4)}\n`).join(""));
}
