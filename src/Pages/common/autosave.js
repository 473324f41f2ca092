import { bridge, ignore, send } from "./host.js";

const delay = 300;

/** Keys reach a page on another way than questions, and can come later than one that was asked after them. */
const lastKeys = 50;

/** What the application is told: that no editor is open, that one has unsaved work, or that all of its work is stored. */
const Work = { none: 0, unsaved: 1, stored: 2 };

/**
 * Stores an editor's work a moment after each change. Further changes don't put it off.
 * Before the page ends, the application asks an open editor for its work.
 */
export class Autosave {
  #save; #mayWait; #timer;

  /**
   * @param save stores everything, and says whether that worked
   * @param mayWait whether this is a bad moment
   */
  constructor(save, mayWait = () => false) {
    this.#save = save;
    this.#mayWait = mayWait;
    bridge.saveNow = () => setTimeout(() => this.now(), lastKeys);
    send("unsaved", { type: Work.stored });
  }

  soon() {
    if (this.#timer) return;
    send("unsaved", { type: Work.unsaved });
    this.#start();
  }

  async now() {
    clearTimeout(this.#timer);
    this.#timer = null;
    const isSaved = await this.#save();
    if (!this.#timer) send("unsaved", { type: Work.stored });
    return isSaved;
  }

  close() {
    clearTimeout(this.#timer);
    bridge.saveNow = ignore;
    send("unsaved", { type: Work.none });
  }

  #start() {
    this.#timer = setTimeout(() => (this.#mayWait() ? this.#start() : this.now()), delay);
  }
}
