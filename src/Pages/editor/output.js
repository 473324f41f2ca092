/*
 * Shows what a running program prints and the error that ended it, in a panel whose head folds the
 * lines away. Printed lines are added at the end and the oldest dropped beyond a limit, while an
 * error replaces the one before. The lines' hidden property is the one record of whether they are
 * open; a separate flag remembers that the user folded them, so that later output leaves them
 * folded. The error stands outside the fold and shows either way.
 */
import { element, icon, pressable } from "../common/elements.js";
import { text } from "../common/kit.js";

const mostLines = 500;

/** Python's errors by the text that explains them. */
const explanations = {
  SyntaxError: "syntax", IndentationError: "indent", TabError: "indent", NameError: "name", UnboundLocalError: "name",
  AttributeError: "name", ImportError: "name", ModuleNotFoundError: "module", ZeroDivisionError: "zero", TypeError: "value",
  ValueError: "value", IndexError: "index", KeyError: "key", RecursionError: "memory", MemoryError: "memory", EOFError: "input",
};

/** What a run printed, and its error. It opens by itself with the first line, unless the user has closed it. */
export class Output {
  #lines = element(".lines");
  #error = element(".note.bad");
  #closedByUser = false;
  #head = pressable("output", "head", () => {
    // This must come before #open, while hidden still tells the state before the press.
    this.#closedByUser = !this.#lines.hidden;
    this.#open(this.#lines.hidden);
  }, icon("console"), element("span", text("page_output")), icon("chevron-down"));

  node = element(".output", this.#error, this.#head, this.#lines);

  constructor() {
    this.#error.dataset.name = "error";
    this.#lines.dataset.name = "lines";
    this.clear();
    this.#open(false);
  }

  clear() {
    this.#lines.replaceChildren();
    this.hideError();
  }

  hideError() {
    this.#error.hidden = true;
  }

  print(messages) {
    // Measured before the new lines change the height. With a clientHeight of 200 the limit is
    // 241: 230 from scrollTop to the end follows the output, 300 stays where the user is reading.
    // Folded lines measure 0, and 0 < 1 follows.
    const lines = this.#lines, follows = lines.scrollHeight - lines.scrollTop < lines.clientHeight * 1.2 + 1;
    lines.append(...messages.slice(-mostLines).map(({ content }) => element("div", content || " ")));
    while (lines.childElementCount > mostLines) lines.firstChild.remove();
    if (!this.#closedByUser) this.#open(true);
    if (follows) lines.scrollTop = lines.scrollHeight;
  }

  /** @param line 0 where a line's number would say nothing to the user */
  showError(message, line) {
    // "NameError: x" gives "NameError" and so the text for "name"; a beginning that isn't in the
    // table gives "other".
    const words = text(`page_error_${explanations[message.match(/^\w*/)[0]] ?? "other"}`);
    const detail = line ? text("page_error_line", { line, message }) : message;
    this.#error.replaceChildren(icon("alert-circle"), element("div", element("div", words), element("small", detail)));
    this.#error.hidden = false;
  }

  #open(open) {
    this.#lines.hidden = !open;
    this.#head.ariaExpanded = open;
  }
}
