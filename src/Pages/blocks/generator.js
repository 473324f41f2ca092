// Makes Python of blocks, in the form that the robot and the status panel read: a "# block ID" line before each statement,
// and one "global" line for each variable and list.
import * as Blockly from "blockly/core";
import { Order, PythonGenerator, pythonGenerator } from "blockly/python";
import { listType, startType } from "./definitions.js";
import { robotBlocks, robotGenerator } from "./robot-blocks.js";

const mark = /^( *)# block (\S+)$/;
const functionTypes = ["procedures_defnoreturn", "procedures_defreturn"];

class RobotGenerator extends PythonGenerator {
  INDENT = "    ";
  #names = new Map();

  init(workspace) {
    this.#names.clear();
    this.variables = workspace.getVariableMap();
    super.init(workspace);
    delete this.definitions_.variables; // main() sets them
  }

  getVariableName(id) {
    const variable = this.variables.getVariableById(id);
    return this.#name(`variable ${id}`, variable.getType() === listType ? "list_" : "variable_", variable.getName());
  }

  getProcedureName(name) {
    return this.#name(`function ${name.toLowerCase()}`, "function_", name);
  }

  /** Python compares names in NFKC, so two that differ only otherwise need telling apart. */
  #name(key, prefix, wanted) {
    if (!this.#names.has(key)) {
      // Joiners and the two middle dots count as letters only in newer versions of Unicode than Python may know.
      const plain = prefix + wanted.normalize("NFKC").replace(/[^\p{XID_Continue}]|\p{Cf}|[・･]/gu, "_");
      const taken = new Set(this.#names.values());
      let name = plain;
      for (let number = 2; taken.has(name); number++) name = `${plain}_${number}`;
      this.#names.set(key, name);
    }
    return this.#names.get(key);
  }

  /** A statement prefix would do this too, but takes the "pass" out of an empty loop. */
  scrub_(block, code, thisOnly) {
    if (block.outputConnection) return code;
    const marked = code && block.previousConnection ? `# block ${block.id}\n${code}` : code;
    return thisOnly ? marked : marked + this.blockToCode(block.getNextBlock());
  }

  /** A function that shares all variables but its parameters. */
  functionCode(name, parameters, body) {
    const shared = this.variables.getAllVariables().map(variable => this.getVariableName(variable.getId()));
    const globals = shared.filter(name => !parameters.includes(name)).map(name => `${this.INDENT}global ${name}\n`).join("");
    return `def ${name}(${parameters.join(", ")}):\n${globals}${body || `${this.INDENT}pass\n`}`;
  }
}

const python = new RobotGenerator();
const value = (block, input, otherwise, order = Order.NONE) => python.valueToCode(block, input, order) || otherwise;
const variable = (block, field) => python.getVariableName(block.getFieldValue(field));

/** Lists count from 1, as the status panel shows them. A place that isn't there reads 0 and takes nothing. */
function listHelper(name, ...lines) {
  return python.provideFunction_(name, [`def ${python.FUNCTION_NAME_PLACEHOLDER_}${lines[0]}`, ...lines.slice(1)]);
}

function functionDefinition(block) {
  const parameters = block.getVarModels().map(parameter => python.getVariableName(parameter.getId()));
  const statements = block.getInput("STACK") ? python.statementToCode(block, "STACK") : "";
  const result = block.getInput("RETURN") ? `${python.INDENT}return ${value(block, "RETURN", "0")}\n` : "";
  return python.functionCode(python.getProcedureName(block.getFieldValue("NAME")), parameters, statements + result);
}

function functionCall(block) {
  const values = block.getVarModels().map((_, i) => value(block, `ARG${i}`, "0"));
  return `${python.getProcedureName(block.getFieldValue("NAME"))}(${values.join(", ")})`;
}

Object.assign(python.forBlock, pythonGenerator.forBlock, {
  [startType]: () => "",
  forever: block => `while True:\n${python.statementToCode(block, "DO") || `${python.INDENT}pass\n`}`,
  wait_until: block => `while not ${value(block, "condition", "True", Order.LOGICAL_NOT)}: robot.wait(0.02)\n`,
  controls_flow_statements: block => (block.getSurroundLoop() ? `${block.getFieldValue("FLOW").toLowerCase()}\n` : ""),
  math_change: block => `${variable(block, "VAR")} += ${value(block, "DELTA", "0")}\n`,
  math_random_int(block) {
    python.definitions_.import_random = "import random";
    const limits = ["FROM", "TO"].map(name => value(block, name, "0")), areWhole = limits.every(limit => /^-?\d+$/.test(limit));
    const ordered = areWhole ? limits.sort((a, b) => a - b).join(", ") : `*sorted(map(int, (${limits.join(", ")})))`;
    return [`random.randint(${ordered})`, Order.FUNCTION_CALL];
  },
  math_modulo: block =>
    [`${value(block, "DIVIDEND", "0", Order.MULTIPLICATIVE)} % ${value(block, "DIVISOR", "1", Order.UNARY_SIGN)}`, Order.MULTIPLICATIVE],
  list_add: block => `${variable(block, "list")}.append(${value(block, "item", "0")})\n`,
  list_clear: block => `${variable(block, "list")}.clear()\n`,
  list_length: block => [`len(${variable(block, "list")})`, Order.FUNCTION_CALL],
  list_item(block) {
    const item = listHelper("item_of", "(items, place):", "  return items[int(place) - 1] if 1 <= place <= len(items) else 0");
    return [`${item}(${variable(block, "list")}, ${value(block, "index", "1")})`, Order.FUNCTION_CALL];
  },
  list_set(block) {
    const set = listHelper("set_item", "(items, place, item):", "  if 1 <= place <= len(items): items[int(place) - 1] = item");
    return `${set}(${variable(block, "list")}, ${value(block, "index", "1")}, ${value(block, "item", "0")})\n`;
  },
  procedures_defnoreturn: functionDefinition,
  procedures_defreturn: functionDefinition,
  procedures_callnoreturn: block => `${functionCall(block)}\n`,
  procedures_callreturn: block => [functionCall(block), Order.FUNCTION_CALL],
}, Object.fromEntries(Object.keys(robotBlocks).map(name => [`robot_${name}`, robotGenerator(name)])));

/** Whether a block that hangs under no other begins something that runs. */
export const isRoot = block => block.type === startType || functionTypes.includes(block.type);

export function toPython(workspace) {
  python.init(workspace);
  const codeOf = types => workspace.getTopBlocks(true).filter(block => types.includes(block.type)).map(block => python.blockToCode(block));
  const resets = workspace.getVariableMap().getAllVariables()
    .map(variable => `${python.getVariableName(variable.getId())} = ${variable.getType() === listType ? "[]" : "0"}\n`);
  const functions = codeOf(functionTypes), body = [...resets, ...codeOf([startType])].join("");
  const main = python.functionCode("main", [], body && python.prefixLines(body, python.INDENT));
  return python.finish([...functions, main, "main()\n"].join("\n")).trimStart();
}

/** The id of the block that a line of its Python belongs to; null in a helper function. */
export function blockAtLine(code, line) {
  const lines = code.split("\n").slice(0, line), depth = lines.at(-1)?.search(/\S/);
  for (const above of lines.reverse()) {
    const [, indent, id] = above.match(mark) ?? [];
    if (id && indent.length <= depth) return id;
    if (above.startsWith("def ")) break;
  }
  return null;
}

/** Loads stored blocks into a workspace. Throws when they are damaged. */
export function loadBlocks(workspace, state) {
  if (state.blocks === undefined ? Object.keys(state).some(key => key !== "variables") : !Array.isArray(state.blocks.blocks))
    throw new Error("These are no blocks");
  Blockly.serialization.workspaces.load(state, workspace);
}

/** The Python of stored blocks, without showing them. Throws when they are damaged. */
export function pythonOf(state) {
  const workspace = new Blockly.Workspace();
  Blockly.Events.disable();
  try {
    loadBlocks(workspace, state);
    return toPython(workspace);
  } finally {
    workspace.dispose();
    Blockly.Events.enable();
  }
}
