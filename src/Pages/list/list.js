// "My programs": the stored programs of one kind, and the way into the editors.
import { bar, button, element, icon, iconButton, pressable } from "../common/elements.js";
import { bridge, send } from "../common/host.js";
import { text } from "../common/kit.js";
import { watchLink } from "../common/link.js";
import { showPage } from "../common/navigation.js";
import { menu } from "../common/prompts.js";
import { robotStatus } from "../common/status.js";
import { Editor } from "../editor/editor.js";
import { importMenu, programMenu, slots } from "./actions.js";
import { kindCalled, kinds, programsOf } from "./kinds.js";
import "./list.css";

/**
 * One object lives as long as the page and shows either the list or an editor. While #editor is
 * set, the editor has the page; its closed callback clears the field and draws the list again.
 * choose() is the one place that fills the rows, for the first showing, the selector, a reload and
 * a program that came in.
 */
class ProgramList {
  #kind = kinds.blocks;
  #rows = element(".programs");
  #selector = element(".selector", ...Object.values(kinds).map(kind =>
    pressable(kind.name, "part", () => this.choose(kind), text(`page_kind_${kind.name}`))));
  #status;
  #unwatchLink;
  #editor;

  /** The lab shows this page again. An editor that it was closed over keeps its work. */
  async enter() {
    // Entering again while the link is watched must not start a second watch; #goHome sets the
    // field to null so that the next entry starts one.
    this.#unwatchLink ??= watchLink();
    // Leaving draws the list through the callback from #open, so #show isn't called here. If the
    // user chooses to stay after a failed save, the editor remains.
    if (this.#editor) await this.#editor.leave();
    else this.#show();
  }

  /** @param fresh the guid of a program that has just come in */
  async choose(kind, fresh) {
    this.#kind = kind;
    const programs = await programsOf(kind);
    // Another kind may have been chosen during the wait. A late list of blocks then finds #kind at
    // python and is dropped, instead of replacing the newer rows.
    if (kind !== this.#kind) return;
    // The rows are replaced, so the focus is kept by the button's position. It is -1 when the
    // focus was elsewhere, and then no button is found below.
    const focused = [...this.#rows.querySelectorAll("button")].indexOf(document.activeElement);
    for (const part of this.#selector.children) part.classList.toggle("chosen", part.dataset.name === kind.name);
    this.#rows.replaceChildren(...programs.map(program => this.#row(program, program.guid === fresh)));
    if (programs.length === 0) this.#rows.append(element(".empty", icon(kind.symbol), element("p", text("page_list_empty"))));
    this.#rows.querySelectorAll("button")[focused]?.focus();
    this.#rows.querySelector(".fresh")?.scrollIntoView({ block: "nearest" });
  }

  /**
   * An arrow function, because it is handed to the import menu without its object.
   */
  receive = ({ guid, codeType }) => this.choose(kindCalled(codeType), guid);

  #show() {
    this.#status?.close();
    this.#status = robotStatus();
    const tools = element(".tools", this.#selector,
      button("import", "quiet", text("page_import"), anchor => menu(anchor, importMenu(this.receive)), "download"),
      button("new", "primary", text("page_new"), () => this.#open(), "plus"));
    showPage(element(".page.wide", bar(this.#goHome, text("page_list_title"), this.#status.node), tools, this.#rows), this.#goHome);
    this.choose(this.#kind);
  }

  #goHome = () => {
    this.#unwatchLink?.();
    this.#unwatchLink = null;
    this.#status.close();
    send("goHome");
  };

  #row(program, isFresh) {
    // Undefined for a program in no slot, which then gets no badge.
    const slot = slots[program.type];
    // Whatever was done in the menu, the rows are read anew. #kind is looked up after the menu, so
    // a change of kind meanwhile is kept.
    const more = async anchor => {
      await menu(anchor, programMenu(program));
      await this.choose(this.#kind);
    };
    return element(isFresh ? ".program.fresh" : ".program",
      pressable("row", "open", () => this.#open(program),
        element(".round", icon(this.#kind.symbol)),
        element(".words", element("b", program.title), element("small", program.createTime.replaceAll("/", "-"))),
        slot && element(".badge", icon(slot.symbol), text(`page_slot_${slot.name}`))),
      iconButton("more", "dots-vertical", text("page_more"), more));
  }

  async #open(program) {
    if (this.#editor) return;
    // The field is set before the first wait, so a second press on a row does nothing. The
    // callback clears it before #show, or no program could be opened from the new list.
    this.#editor = new Editor(this.#kind, program, () => {
      this.#editor = null;
      this.#show();
    });
    this.#status.close();
    await this.#editor.open();
  }
}

/**
 * The handlers are in place before the first showing, so a message that comes while the programs
 * load finds the list.
 */
export function showPrograms() {
  const list = new ProgramList();
  bridge.enterProgramList = () => list.enter();
  bridge.routerGo = word => list.choose(kindCalled(word));
  bridge.onReceiveDsp = ({ data }) => list.receive(data);
  return list.enter();
}
