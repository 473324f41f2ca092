// Run and Stop in one button, which follows the application's state of the run.
import { element, icon, pressable } from "./elements.js";
import { ask, book, send } from "./host.js";
import { text } from "./kit.js";
import { link } from "./link.js";

export const RunState = { uploading: 1, running: 2, stopping: 3, complete: 4, skill: 5, buttonProgram: 6 };

const stop = () => send("stopBlock");

const looks = {
  [RunState.uploading]: { look: "quiet", key: "page_uploading", action: stop },
  [RunState.running]: { look: "danger", key: "page_stop", symbol: "stop", action: stop },
  [RunState.stopping]: { look: "quiet", key: "page_stopping" },
  [RunState.skill]: { look: "quiet", key: "page_skill_running" },
  [RunState.buttonProgram]: { look: "quiet", key: "page_skill_running" },
};

export class RunButton {
  state = RunState.complete;

  /** The second click of a double click would stop what the first has started, or start it again. */
  node = pressable("run", "button", (_, click) => click.detail > 1 || this.#look().action?.());
  #run;
  #quiet = false;

  constructor(run) {
    this.#run = run;
    this.close = book("bookCarStatus", "closeCarStatus", state => this.#setState(state));
    ask("getCarStatus").then(({ status }) => this.#setState(status));
    link.changed = () => this.#draw();
    this.#draw();
  }

  /** While something else on the page is the next step. */
  set quiet(value) {
    this.#quiet = value;
    this.#draw();
  }

  /** The state comes again with every block that runs. */
  #setState(state) {
    if (state === this.state) return;
    this.state = state;
    this.#draw();
  }

  #look() {
    const look = this.#quiet ? "quiet" : "primary";
    if (!link.type) return { look, key: "page_connect", symbol: "wifi", action: () => send("connectCar") };
    return looks[this.state] ?? { look, key: "page_run", symbol: "play", action: this.#run };
  }

  #draw() {
    const { look, key, symbol, action } = this.#look();
    this.node.className = `button run ${look}`;
    this.node.ariaDisabled = !action; // a button that is really disabled would lose the focus
    this.node.replaceChildren(...(symbol ? [icon(symbol)] : []), element("span", text(key)));
  }
}
