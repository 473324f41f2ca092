// One lesson, step by step. A step is passed when its blocks are right and the robot has run them to the end.
import { BlockSurface } from "../blocks/surface.js";
import { Autosave } from "../common/autosave.js";
import { bar, button, element, icon, iconButton, picture, stepBar } from "../common/elements.js";
import { ask, bridge, ignore, play, send, Sound, succeeds } from "../common/host.js";
import { text } from "../common/kit.js";
import { showPage } from "../common/navigation.js";
import { celebrate } from "../common/prompts.js";
import { RunButton, RunState } from "../common/run-button.js";
import { guideFields, loadGuide, saveGuide } from "./guides.js";
import { reachesGoal } from "./lessons.js";

/** A major chord, as pitches and the milliseconds between them. */
const fanfare = [12, 16, 19, 24], fanfareBeat = 110;

/**
 * open() builds the page around the first step that is not passed, and #turnTo() fills it for each
 * step. #index and #surface change there without an await between them, so #save() and #leave()
 * never write the blocks of one step under the name of another.
 */
export class LessonPage {
  #lesson; #progress; #closed;
  #index; #surface; #runButton; #autosave; #next;
  /**
   * True while #turnTo() waits for the stored blocks. Turning, running and leaving do nothing
   * then.
   */
  #isTurning = false;
  #steps = element(".progress");
  #task = element(".task");
  #area = element(".surface");
  #foot = element("footer");
  #note = element(".note");

  /** Whether the step has been passed since it was turned to. */
  #passed = false;

  constructor(lesson, progress, closed) {
    this.#lesson = lesson;
    this.#progress = progress;
    this.#closed = closed;
    this.#note.dataset.name = "note";
  }

  get #step() {
    return this.#lesson.steps[this.#index];
  }

  async open() {
    const { type: wasReset } = await ask("resetNoviceGuide");
    this.#autosave = new Autosave(() => this.#save());
    this.#runButton = new RunButton(() => this.#run());
    const full = iconButton("full", "fullscreen", text("page_full_screen"), () => send("toggleWebPageFullScreen"));
    const top = bar(this.#leave, this.#lesson.title, full, this.#runButton.node);
    const page = element(".page.pane.step", top, this.#steps, this.#task, this.#area, this.#foot);
    showPage(page, this.#leave, () => this.#surface?.takeEscape());
    bridge.glowBlock = ({ data }) => this.#showRunning(data.blockId);
    bridge.resetStepUi = () => this.#showRunning(null);
    bridge.toastFailedInput = () => this.#surface?.regainFocus();
    send("toggleWebPageFullScreen");
    send("logEvent", { eventId: "lab_lesson", label: this.#lesson.name });
    // When every step is passed, findIndex gives -1, which becomes 0, so the lesson opens at its
    // first step again.
    await this.#turnTo(Math.max(0, this.#lesson.steps.findIndex(step => !this.#progress.has(step))));
    // Comes after the turn, because #showFoot() empties the note.
    if (wasReset > 0 || this.#progress.isEmpty) this.#say("tip", "lightbulb-outline", "page_hint_course");
  }

  async #turnTo(index) {
    if (this.#isTurning) return;
    this.#isTurning = true;
    if ([RunState.uploading, RunState.running].includes(this.#runButton.state)) send("stopBlock");
    // Has to happen before #index moves, as #save() takes both the name and the blocks from the
    // current step.
    if (this.#surface) this.#autosave.now();
    const step = this.#lesson.steps[index], stored = await loadGuide(step.name);
    this.#surface?.dispose();
    this.#index = index;
    this.#passed = false;
    this.#task.replaceChildren(picture(`pictures/${step.name}.jpg`),
      element("div", element("h2", text(`${step.key}_title`)), element("p", text(step.key))));
    // Reads #index and #passed, so both must already be those of the new step.
    this.#showFoot();
    this.#area.replaceChildren();
    // Stored blocks that are missing or cannot be read give way to the step's start.
    const content = stored && BlockSurface.canRead(stored) ? stored : JSON.stringify(step.start);
    this.#surface = new BlockSurface(this.#area, content, () => this.#autosave.soon(), step);
    this.#isTurning = false;
  }

  #showFoot() {
    // The focus is looked up before the buttons are replaced, since removing the focused one would
    // lose it. The run button stays in the page, so it takes the focus over.
    const isLast = this.#index === this.#lesson.steps.length - 1, hadFocus = this.#foot.contains(document.activeElement);
    const previous = button("previous", "quiet", text("account_back_btn"), () => this.#turnTo(this.#index - 1));
    previous.disabled = this.#index === 0;
    this.#next = button("next", "quiet", text(isLast ? "page_finish" : "account_next_btn"),
      () => (isLast ? this.#finish() : this.#turnTo(this.#index + 1)));
    this.#note.replaceChildren();
    this.#foot.replaceChildren(previous, this.#note, this.#next);
    this.#showProgress();
    if (hadFocus) this.#runButton.node.focus();
  }

  #showProgress() {
    const { steps } = this.#lesson;
    this.#steps.replaceChildren(stepBar(steps.length, i => (i === this.#index ? "now" : this.#progress.has(steps[i]) ? "done" : "later")));
    // Next opens for a step that was passed at any time, but the emphasis moves from Run to Next
    // only when it was passed since the turn.
    this.#next.disabled = !this.#progress.has(this.#step);
    this.#next.classList.toggle("primary", this.#passed);
    this.#runButton.quiet = this.#passed;
  }

  /** The camera sees only what the lights throw on the floor, so the picture shines in their colour too. */
  #showRunning(blockId) {
    this.#surface?.glow(blockId);
    const colour = this.#surface?.colourOf(blockId);
    // A block without a colour leaves the last shine on. A null id, as resetStepUi sends it, puts
    // it out.
    if (colour || blockId === null) this.#task.style.setProperty("--shine", colour ? `rgb(${colour})` : "transparent");
  }

  #say(look, symbol, key) {
    this.#note.className = `note ${look}`;
    this.#note.replaceChildren(icon(symbol), element("span", text(key)));
  }

  #save() {
    return saveGuide(this.#step.name, this.#surface.read().scratchDescription);
  }

  /** Wrong blocks run too: seeing what they do is the best hint. A run that is stopped gets no answer. */
  async #run() {
    if (this.#isTurning) return;
    // All of this is taken before the run, because blocks can be changed and pages turned while
    // the robot moves. The same content is judged, sent and kept as a program.
    const step = this.#step, surface = this.#surface, content = surface.read(), isRight = reachesGoal(step, content.pythonCode);
    this.#autosave.now();
    surface.beginRun();
    if (isRight) this.#note.replaceChildren();
    else this.#say("warning", "lightbulb-outline", `${step.key}_hint`);
    send("logEventWithDictionary", { eventId: "lab_lesson_try", dictionary: JSON.stringify({ step: step.name, right: `${isRight}` }) });
    const { error } = await ask("runBlock", content);
    // A different surface means that the step was turned during the run, and null that the page
    // was left. The result then belongs to nothing on show.
    if (error || !isRight || surface !== this.#surface) return;
    this.#passed = true;
    // add() puts the name into the set before it saves, so #showProgress() below counts the step
    // without waiting for the write.
    this.#progress.add(step);
    if (step === this.#lesson.steps.at(-1)) this.#keepAsProgram(content);
    this.#say("good", "check-circle", "page_step_passed");
    this.#showProgress();
    // Plays the sounds 112, 116, 119 and 124 after 0, 110, 220 and 330 milliseconds.
    fanfare.forEach((pitch, i) => setTimeout(() => play(Sound.firstNote + pitch), i * fanfareBeat));
  }

  /** Once: every further time would make another program. After a failed write, the next run tries again. */
  async #keepAsProgram({ pythonCode, scratchDescription }) {
    if (this.#progress.has(this.#lesson)) return;
    // JSON.stringify leaves out a property whose replacer gives undefined, so the program's blocks
    // lose their deletable marks at every depth.
    const blocks = JSON.stringify(JSON.parse(scratchDescription), (key, value) => (key === "deletable" ? undefined : value));
    const program = { guideName: this.#lesson.title, scratchDescription: blocks, appMinVersion: "", pythonCode };
    // The lesson's name shares one set with those of its steps, such as lights beside lights-3.
    if (await succeeds("saveFinishedGuideXml", program)) this.#progress.add(this.#lesson);
  }

  async #finish() {
    // Escape settles this promise as well, so the page is left however the prompt is closed.
    await celebrate(text("page_lesson_done_title"), text("page_lesson_done_line", { title: this.#lesson.title }));
    this.#leave();
  }

  /**
   * An arrow in a field keeps its this when it is handed to bar() and showPage() as a bare
   * function.
   */
  #leave = () => {
    // During the first turn there is no surface yet whose blocks could be read below.
    if (this.#isTurning) return;
    this.#autosave.close();
    send("goGuideMenu", guideFields(this.#step.name, this.#surface.read().scratchDescription));
    bridge.glowBlock = bridge.resetStepUi = bridge.toastFailedInput = ignore;
    this.#runButton.close();
    this.#surface.dispose();
    // Makes the comparison in #run() fail for a run that is still waiting for its reply.
    this.#surface = null;
    this.#closed();
  };
}
