import { ask } from "../common/host.js";

/** The two kinds of programs, with the names and numbers by which the application knows them. */
export const kinds = {
  blocks: { name: "blocks", codeType: 0, listPath: "getScratchListData", symbol: "puzzle" },
  python: { name: "python", codeType: 1, listPath: "getPythonListData", symbol: "code-braces" },
};

/** The application says "Python" or "python"; all else is blocks. */
export const kindCalled = word => (word.toLowerCase() === "python" ? kinds.python : kinds.blocks);

export const programsOf = async kind => (await ask(kind.listPath)).list;
