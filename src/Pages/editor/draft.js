import { appMinVersion, ask } from "../common/host.js";
import { programsOf } from "../list/kinds.js";

/** A program being edited, and its way into the application's store. Saves wait for each other, so a new program is made once. */
export class Draft {
  #queue = Promise.resolve();
  #saved;

  /** Whether anything was stored since it was opened. */
  wasChanged = false;

  /** @param read gives { pythonCode, scratchDescription } as they are now */
  constructor(kind, program, read) {
    Object.assign(this, { kind, read, guid: program?.guid ?? "", title: program?.title });
    this.#saved = JSON.stringify(read());
  }

  /** The arguments of the messages that save. */
  get fields() {
    return { ...this.read(), codeType: this.kind.codeType, guid: this.guid, appMinVersion };
  }

  /**
   * @param evenIfEmpty a new program that nobody has touched is stored only for a run
   * @returns whether all is stored
   */
  save(evenIfEmpty = false) {
    const save = () => this.#save(evenIfEmpty);
    return (this.#queue = this.#queue.then(save, save));
  }

  async #save(evenIfEmpty) {
    const isNew = this.guid === "", content = JSON.stringify(this.read());
    if (content === this.#saved && !(isNew && evenIfEmpty)) return true;
    const fields = this.fields, before = isNew ? await programsOf(this.kind) : [];
    const { error } = await ask("saveDsp", fields);
    if (isNew) await this.#findInList(before);
    if (error) return false;
    this.#saved = content;
    this.wasChanged = true;
    return true;
  }

  /** The reply to a save names no guid. */
  async #findInList(before) {
    const added = (await programsOf(this.kind)).find(program => !before.some(known => known.guid === program.guid));
    if (!added) return;
    ({ guid: this.guid, title: this.title } = added);
    await ask("getProgramContent", { guid: this.guid }); // makes it the program whose values the status panel names
  }
}
