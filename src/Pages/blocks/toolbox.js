// The categories and the blocks that each offers.
import { text } from "../common/kit.js";
import { listType, startType } from "./definitions.js";
import { block, repeat, robot } from "./notation.js";
import { robotBlocks } from "./robot-blocks.js";

/** With their icons, in the order of the toolbox. */
export const categories = {
  start: "flag", chassis: "car", gimbal: "camera", blaster: "crosshairs", lights: "lightbulb-outline", vision: "eye",
  control: "shuffle-variant", sound: "music-note", armour: "shield", numbers: "calculator", variables: "tag",
  lists: "format-list-bulleted", functions: "function",
};

/** The type of variable that a category's blocks work on. */
export const variableTypes = { variables: "", lists: listType };

/**
 * Functions, so that texts and blocks are made only when a category is asked for. A category
 * without an entry, such as chassis, offers just its robot blocks.
 */
const others = {
  start: () => [block(startType), block("text_print", { TEXT: text("page_word_hello") })],
  control: () => [
    repeat(4), block("forever"), block("controls_if"), block("controls_ifelse"), block("wait_until"), block("controls_whileUntil"),
    block("controls_flow_statements"),
  ],
  // The numbers become shadow blocks, which stay behind when another block is put in their place
  // and taken out again.
  numbers: () => [
    block("math_number"), block("math_arithmetic", { A: 1, B: 1 }), block("math_random_int", { FROM: 1, TO: 10 }),
    block("logic_compare", { A: 1, B: 1 }), block("logic_operation"), block("logic_negate"), block("logic_boolean"),
    block("math_round", { NUM: 3.1 }), block("math_single", { NUM: 9 }), block("math_modulo", { DIVIDEND: 7, DIVISOR: 2 }),
    block("text"), block("text_join"),
  ],
  // Setting and changing are offered once, for the last id, and reading once for each: three
  // variables give five blocks. The list must not be empty, which surface.js checks before it
  // calls.
  variables: ids => [
    block("variables_set", { VALUE: 0 }, { VAR: { id: ids.at(-1) } }), block("math_change", { DELTA: 1 }, { VAR: { id: ids.at(-1) } }),
    ...ids.map(id => block("variables_get", {}, { VAR: { id } })),
  ],
  // Each key completes a block type, so add gives list_add, and the order here is the order on
  // offer. The numbers are inputs, but the list is a field, set to the last id.
  lists: ids => Object.entries({ add: { item: 1 }, set: { index: 1, item: 1 }, clear: {}, item: { index: 1 }, length: {} })
    .map(([name, inputs]) => block(`list_${name}`, inputs, { list: { id: ids.at(-1) } })),
  // The name goes in as a field, hence the empty inputs before it.
  functions: () => ["procedures_defnoreturn", "procedures_defreturn"].map(type => block(type, {}, { NAME: text("page_function_name") })),
};

/** @param ids of the workspace's variables or lists, for their categories */
export const blocksOf = (category, ids) => [
  ...(others[category]?.(ids) ?? []),
  ...Object.keys(robotBlocks).filter(name => robotBlocks[name].category === category)
    .map(name => robot(name, {}, name.startsWith("colour") ? { colour: "green" } : {})),
];
