// What the two editors share: the bar, saving, running, output and errors. The blocks or the text are its "surface".
import { BlockSurface } from "../blocks/surface.js";
import { Autosave } from "../common/autosave.js";
import { bar, element, iconButton } from "../common/elements.js";
import { ask, bridge, ignore, send } from "../common/host.js";
import { text } from "../common/kit.js";
import { showPage } from "../common/navigation.js";
import { confirm, tell } from "../common/prompts.js";
import { RunButton, RunState } from "../common/run-button.js";
import { kinds, programsOf } from "../list/kinds.js";
import { PythonSurface } from "../python/surface.js";
import { Draft } from "./draft.js";
import { firstUseHint } from "./hint.js";
import { Output } from "./output.js";
import "./editor.css";

/** Pages store nothing, but the packaged examples and the course's programs name no version: whoever has another has been here. */
async function isFirstUse(kind) {
  // A type above 0 in the reply settles it without asking for the list. Otherwise no program may
  // carry appMinVersion, which the draft sends with each save. An empty list counts as first use
  // too, as every() is true for it.
  const { type: wasReset } = await ask("resetNoviceProgram");
  return wasReset > 0 || (await programsOf(kind)).every(program => !program.appMinVersion);
}

/**
 * One editor serves one opening of one program. open() builds the page, the surface, the draft and
 * the autosave in that order, because each later part uses an earlier one. leave and #run both go
 * through #alone, so neither can start while the other is at work. closed hands the page back to
 * whoever opened the editor.
 */
export class Editor {
  #kind; #program; #closed;
  #page; #surface; #draft; #runButton; #autosave;
  #output = new Output();
  #isBusy = false;

  /** @param program its entry in the list; none for a new one */
  constructor(kind, program, closed) {
    this.#kind = kind;
    this.#program = program;
    this.#closed = closed;
  }

  async open() {
    // A new program has no entry, so nothing is asked and the surface starts with the empty
    // default.
    const { error, content = "" } = this.#program ? await ask("getProgramContent", { guid: this.#program.guid }) : {};
    const Surface = this.#kind === kinds.blocks ? BlockSurface : PythonSurface;
    if (error || !Surface.canRead(content)) {
      await tell(text("page_damaged_title"), text("page_damaged_line"));
      // Nothing has been built or registered yet, so there is nothing for leave to undo.
      return this.#closed();
    }
    const area = element(".surface");
    // This also makes the run button, whose state the autosave looks at. The buttons of the bar
    // reach the surface only when pressed, so it may be made afterwards.
    this.#show(area);
    this.#surface = new Surface(area, content, () => this.#onChange());
    // The draft calls read() in its constructor, to know later what has changed, so the surface
    // must exist by now.
    this.#draft = new Draft(this.#kind, this.#program, () => this.#surface.read());
    // A save changes the sign by which the robot is told to start what is being uploaded
    this.#autosave = new Autosave(() => this.#save(), () => this.#runButton.state === RunState.uploading);
    this.#listen();
    send("goProgramEditPage");
    send("toggleWebPageFullScreen");
    send("logEventBegin", { eventId: "lab_editor" });
    if (await isFirstUse(this.#kind)) this.#output.node.prepend(firstUseHint(`page_hint_${this.#kind.name}`));
  }

  leave = () => this.#alone(async () => {
    if (!this.#draft) return;
    const question = { title: text("page_unsaved_title"), line: text("page_unsaved_line"), no: text("battle_play_quit_yes") };
    // Nothing is torn down before this answer: after a failed save the user can still choose to
    // stay, and the editor goes on as it was.
    const isSaved = await this.#autosave.now();
    if (!isSaved && !(await confirm({ ...question, yes: text("battle_play_quit_no") }))) return;
    // With the program in it, the message also renews a skill on the robot.
    send("goMenu", isSaved && this.#draft.wasChanged ? this.#draft.fields : {});
    send("logEventEnd", { eventId: "lab_editor", label: this.#kind.name });
    // The bridge outlives the editor. Its handlers would otherwise go on calling a disposed
    // surface.
    for (const name of ["glowBlock", "resetStepUi", "printMessage", "pythonCodeResult", "toastFailedInput"]) bridge[name] = ignore;
    this.#autosave.close();
    this.#runButton.close();
    this.#surface.dispose();
    this.#closed();
  });

  #show(area) {
    this.#runButton = new RunButton(this.#run);
    const top = bar(this.leave, this.#program?.title ?? text("page_new"),
      iconButton("undo", "undo", text("page_undo"), () => this.#surface.undo()),
      iconButton("redo", "redo", text("page_redo"), () => this.#surface.redo()),
      iconButton("full", "fullscreen", text("page_full_screen"), () => send("toggleWebPageFullScreen")),
      this.#runButton.node);
    this.#page = element(".page.pane", top, area, this.#output.node);
    showPage(this.#page, this.leave, () => this.#surface.takeEscape());
  }

  #listen() {
    // The Python surface has no glow, so for it these two messages do nothing.
    bridge.glowBlock = ({ data }) => this.#surface.glow?.(data.blockId);
    bridge.resetStepUi = () => this.#surface.glow?.(null);
    bridge.printMessage = messages => this.#output.print(messages);
    bridge.toastFailedInput = () => this.#surface.regainFocus();
    bridge.pythonCodeResult = ({ code, line, msg }) => {
      if (code === 0) return;
      this.#surface.markError(line);
      this.#output.showError(msg, this.#kind === kinds.python ? line : 0);
    };
  }

  #onChange() {
    this.#output.hideError();
    this.#autosave.soon();
  }

  async #save(evenIfEmpty) {
    const isSaved = await this.#draft.save(evenIfEmpty);
    // A new program gets its title only when the draft finds it in the list after the first save,
    // so the heading is brought up to date here.
    if (this.#draft.title) this.#page.querySelector("h1").textContent = this.#draft.title;
    return isSaved;
  }

  /**
   * A run needs a stored program, so even an untouched new one is saved first, and a failed save
   * ends the run. The fields are read after the save because only then do they hold a new
   * program's guid.
   */
  #run = () => this.#alone(async () => {
    if (!(await this.#save(true))) return;
    this.#output.clear();
    this.#page.querySelector(".hint")?.remove();
    this.#surface.beginRun();
    const { fields } = this.#draft;
    send("runBlock", fields);
    // The names of the calls, each once: "robot.a(1)" followed by "robot.a(2)" gives ["a"].
    // Without a call, match gives null, from which Set makes an empty list.
    const used = { type: this.#kind.name, call: [...new Set(fields.pythonCode.match(/(?<=\brobot\.)\w+/g))] };
    send("logEventWithList", { eventId: "lab_run", dictionary: JSON.stringify(used) });
  });

  /** A second press while the first waits for its save does nothing. */
  async #alone(work) {
    if (this.#isBusy) return;
    this.#isBusy = true;
    try {
      await work();
    } finally {
      this.#isBusy = false;
    }
  }
}
