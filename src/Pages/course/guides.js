// Work and progress, kept by the application as "guides". It hands them back inside a script, so they are percent-encoded.
import { ask, bridge, escape, ignore } from "../common/host.js";

export const guideFields = (guideName, content) => ({ guideName, scratchDescription: escape(content) });

export const saveGuide = (name, content) => ask("saveGuideXml", guideFields(name, content));

/** "" when there is none, or when it is damaged. */
export async function loadGuide(guideName) {
  let stored = "";
  bridge.loadWorkspace = content => (stored = content);
  await ask("loadGuideXml", { guideName });
  bridge.loadWorkspace = ignore;
  try {
    return decodeURIComponent(stored);
  } catch {
    return "";
  }
}

/** What has been reached: the names of passed steps, and of the lessons that have become programs. */
export class Progress {
  #reached;

  static load = async () => new Progress(await loadGuide("progress"));

  constructor(stored) {
    this.#reached = new Set(stored.split(" ").filter(Boolean));
  }

  get isEmpty() {
    return this.#reached.size === 0;
  }

  has = ({ name }) => this.#reached.has(name);

  add({ name }) {
    this.#reached.add(name);
    return saveGuide("progress", [...this.#reached].join(" "));
  }
}
