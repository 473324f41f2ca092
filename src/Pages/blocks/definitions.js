// Teaches Blockly all blocks, in the page's language.
import * as Blockly from "blockly/core";
import { loops } from "blockly/blocks";
import { text } from "../common/kit.js";
import { useLanguage } from "./language.js";
import { robotBlocks, robotDefinition } from "./robot-blocks.js";

/**
 * The generator uses these too: the list type decides a variable's prefix and whether it starts as
 * [] or 0.
 */
export const startType = "start", listType = "list";

/** @param words with a {name} for each of the `places`, which are fields and inputs as Blockly describes them */
function define(type, { words, category, places = {}, output, tooltip, ...more }) {
  const args0 = [];
  // push returns the new length, which is the place's number counted from 1: "Set {VAR} to
  // {VALUE}" becomes "Set %1 to %2 ", with VAR and VALUE in args0 in that order.
  const message0 = words.replace(/\s*\{(\w+)\}\s*/g, (_, name) => ` %${args0.push({ name, ...places[name] })} `);
  // Null and undefined differ here: an output of null makes a value block of any type, a missing
  // one makes a statement. The start block gets no connection above.
  const shape = output !== undefined ? { output } : { nextStatement: null, ...(type !== startType && { previousStatement: null }) };
  Blockly.Blocks[type] = {
    init() {
      this.jsonInit({ message0, args0, style: category, inputsInline: true, tooltip, ...shape, ...more });
    },
  };
}

const number = { type: "input_value", check: "Number" }, anything = { type: "input_value" };
/**
 * Plain variables have the type "", so their menus leave out lists, and list menus leave out plain
 * variables.
 */
const variable = type => ({ type: "field_variable", variableTypes: [type], defaultType: type });

/** Blockly's own would offer lists and variables in one menu. */
function defineVariables() {
  // Turns Blockly's numbered places into named ones, since define numbers them anew. A translation
  // may thus put %2 before %1 without swapping the two.
  const named = (words, second) => words.replace("%1", "{VAR}").replace("%2", `{${second}}`);
  const { Msg } = Blockly, category = "variables", VAR = variable("");
  define("variables_get", { words: "{VAR}", category, places: { VAR }, output: null, tooltip: Msg.VARIABLES_GET_TOOLTIP });
  define("variables_set", {
    words: named(Msg.VARIABLES_SET, "VALUE"), category, places: { VAR, VALUE: anything }, tooltip: Msg.VARIABLES_SET_TOOLTIP,
  });
  define("math_change", {
    words: named(Msg.MATH_CHANGE_TITLE, "DELTA"), category, places: { VAR, DELTA: number }, tooltip: text("page_tip_change"),
  });
}

function defineLists() {
  const { Msg } = Blockly, category = "lists", places = { list: variable(listType), item: anything, index: number };
  const blocks = [
    ["list_add", Msg.LISTS_SET_INDEX_TOOLTIP_INSERT_LAST],
    ["list_set", Msg.LISTS_SET_INDEX_TOOLTIP_SET_FROM],
    ["list_clear", text("page_tip_list_clear")],
    ["list_item", Msg.LISTS_GET_INDEX_TOOLTIP_GET_FROM, null],
    ["list_length", Msg.LISTS_LENGTH_TOOLTIP, "Number"],
  ];
  // All blocks share the same places, but each gets just those that its words name. Rows without a
  // third entry become statements.
  for (const [type, tooltip, output] of blocks) define(type, { words: text(`page_block_${type}`), category, places, output, tooltip });
}

export function defineBlocks() {
  // Blockly's registry is shared by the whole page, so a second call changes nothing.
  if (Blockly.Blocks[startType]) return;
  // Has to come first: the definitions below copy words and tooltips out of Msg, and would keep
  // the old ones.
  useLanguage();
  define(startType, { words: text("page_block_start"), category: "start", tooltip: text("page_tip_start") });
  define("forever", {
    words: text("page_block_forever"), category: "control", message1: "%1", args1: [{ type: "input_statement", name: "DO" }],
    tooltip: text("page_tip_forever"),
  });
  define("wait_until", {
    words: text("page_block_wait_until"), category: "control", places: { condition: { type: "input_value", check: "Boolean" } },
    tooltip: text("page_tip_wait_until"),
  });
  for (const name of Object.keys(robotBlocks)) define(`robot_${name}`, robotDefinition(name));
  defineVariables();
  defineLists();
  // Makes break and continue count as inside a loop here; otherwise the generator would find no
  // surrounding loop and write nothing for them.
  loops.loopTypes.add("forever");
}
