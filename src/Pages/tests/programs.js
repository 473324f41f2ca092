// Prints programs of blocks as JSON, for the application's tests to run on the robot. See run.js.
import { defineBlocks } from "../blocks/definitions.js";
import { blockAtLine, pythonOf } from "../blocks/generator.js";
import { block, program, repeat } from "../blocks/notation.js";
import { blocksOf, categories } from "../blocks/toolbox.js";
import { lessons, reachesGoal } from "../course/lessons.js";
import * as Blockly from "blockly/core";

const variables = [{ id: "v", name: "v" }, { id: "l", name: "l", type: "list" }];

const print = value => block("text_print", { TEXT: value });

/** A program in which the block runs once, whatever its shape. */
function programWith(state) {
  const workspace = new Blockly.Workspace(), made = workspace.newBlock(state.type);
  if (state.type === "start") return program();
  if (made.previousConnection) return program([state], variables);
  if (made.outputConnection) return program([print(state)], variables);
  const whole = program([block("procedures_callnoreturn")], variables);
  whole.blocks.blocks[0].next.block.extraState = { name: state.fields.NAME };
  whole.blocks.blocks.push(state);
  return whole;
}

const commands = {
  /** Each block as the toolbox offers it, and with empty inputs. Limits may stand either way. */
  toolbox: () => Object.keys(categories).flatMap(name => blocksOf(name, [name === "lists" ? "l" : "v"]))
    .flatMap(state => [state, { ...state, inputs: {} }])
    .concat([90, 90.5].map(FROM => block("math_random_int", { FROM, TO: -90 })))
    .map(state => ({ name: state.type, code: pythonOf(programWith(state)) })),

  lessons: () => lessons().flatMap(lesson => lesson.steps).map(step => ({
    name: step.name,
    code: pythonOf(step.solution),
    passes: [90, -90].every(corner => reachesGoal(step, pythonOf(step.solution).replace("turn(90)", `turn(${corner})`))),
    passesUnchanged: reachesGoal(step, pythonOf(step.start)),
  })),

  /** Each name counts to its place among the names, in a function with a parameter. Then a division by zero, after an empty loop. */
  names(...names) {
    const all = [...names.map((name, i) => ({ id: `v${i}`, name })), { id: "by", name: "by" }];
    const by = block("variables_get", {}, { VAR: { id: "by" } });
    const counting = names.map((_, i) => repeat(i + 1, block("math_change", { DELTA: by }, { VAR: { id: `v${i}` } })));
    const call = { ...block("procedures_callnoreturn", { ARG0: 1 }), extraState: { name: "count up!", params: ["by"] } };
    const failing = { ...print(block("math_arithmetic", { A: 1, B: 0 }, { OP: "DIVIDE" })), id: "failing" };
    const whole = program([call, repeat(2), failing], all);
    whole.blocks.blocks.push(print("loose"), {
      ...block("procedures_defnoreturn", { STACK: counting }, { NAME: "count up!" }),
      extraState: { params: [{ name: "by", id: "by" }] },
    });
    const code = pythonOf(whole);
    return [{ code, blocks: code.split("\n").map((_, i) => blockAtLine(code, i + 1)) }];
  },

  python: (...stored) => stored.map(json => ({ code: pythonOf(JSON.parse(json)) })),
};

export function run(command, ...values) {
  defineBlocks();
  Blockly.Events.disable();
  return commands[command](...values);
}
