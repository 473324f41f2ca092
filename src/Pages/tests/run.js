// Runs the block generator without a browser: node run.js KIT COMMAND [ARGUMENT…], with a command of programs.js.
import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { runInThisContext } from "node:vm";
import { buildSync } from "esbuild";

const [kit, ...command] = process.argv.slice(2);
// Bundled as for the browser: Blockly's entry for Node needs a package that imitates one.
const { outputFiles: [bundle] } = buildSync({
  entryPoints: [fileURLToPath(new URL("programs.js", import.meta.url))], bundle: true, write: false, globalName: "programs",
});
// Blockly also keeps an XML copy of each block's usual inputs, which nothing here reads.
const node = () => ({ setAttribute() {}, appendChild() {}, hasChildNodes: () => false, hasAttributes: () => false });
globalThis.document = { createElementNS: node, createTextNode: node };
runInThisContext(readFileSync(kit, "utf8"));
runInThisContext(bundle.text);
console.log(JSON.stringify(globalThis.programs.run(...command)));
