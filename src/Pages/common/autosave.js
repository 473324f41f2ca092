import { bridge, ignore, send } from "./host.js";

const delay = 300;

/**
 * Stores an editor's work a moment after each change. Further changes don't put it off.
 * The application knows of unsaved work, and asks for it before the page ends.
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
    bridge.saveNow = () => this.now();
  }

  soon() {
    if (this.#timer) return;
    send("unsaved", { type: 1 });
    this.#start();
  }

  async now() {
    clearTimeout(this.#timer);
    this.#timer = null;
    const isSaved = await this.#save();
    if (!this.#timer) send("unsaved", { type: 0 });
    return isSaved;
  }

  close() {
    clearTimeout(this.#timer);
    bridge.saveNow = ignore;
    send("unsaved", { type: 0 });
  }

  #start() {
    this.#timer = setTimeout(() => (this.#mayWait() ? this.#start() : this.now()), delay);
  }
}
