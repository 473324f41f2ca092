// A short way to write blocks in Blockly's JSON, for the toolbox and the lessons.
import { startType } from "./definitions.js";
import { startNumbers } from "./robot-blocks.js";

/** Blocks one below the other. */
const chain = ([first, ...rest]) => (rest.length > 0 ? { ...first, next: { block: chain(rest) } } : first);

/** Inputs that have no number behind their block. */
const conditions = ["IF0", "BOOL", "condition"];

function input(value, isCondition) {
  if (typeof value === "number") return { shadow: { type: "math_number", fields: { NUM: value } } };
  if (typeof value === "string") return { shadow: { type: "text", fields: { TEXT: value } } };
  if (Array.isArray(value)) return { block: chain(value) };
  return { ...(!isCondition && input(0)), block: value };
}

/** @param inputs each a number, a text, a block, or a list of statements */
export const block = (type, inputs = {}, fields = {}) => ({
  kind: "block",
  type,
  fields,
  inputs: Object.fromEntries(Object.entries(inputs).map(([name, value]) => [name, input(value, conditions.includes(name))])),
});

export const robot = (name, inputs, fields) => block(`robot_${name}`, { ...startNumbers(name), ...inputs }, fields);

export const repeat = (times, ...body) => block("controls_repeat_ext", { TIMES: times, ...(body.length > 0 && { DO: body }) });

/** This block, those in it and those below, each by itself with its numbers. */
export function apart({ next, inputs, ...state }) {
  const numbers = Object.entries(inputs).flatMap(([name, { shadow }]) => (shadow ? [[name, { shadow }]] : []));
  const others = [...Object.values(inputs), next].flatMap(place => (place?.block ? apart(place.block) : []));
  return [{ ...state, inputs: Object.fromEntries(numbers) }, ...others];
}

/** A whole workspace, with the statements under "When program starts". */
export const program = (statements = [], variables = []) =>
  ({ variables, blocks: { languageVersion: 0, blocks: [{ ...chain([{ type: startType }, ...statements]), x: 32, y: 20 }] } });
