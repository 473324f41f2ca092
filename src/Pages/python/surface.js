/*
 * Wraps a CodeMirror editor in the methods that the shared editor calls on either kind of surface.
 * Edits go from the view's update listener to the changed callback, and read() hands the text back
 * when it is to be saved or compared. The mark of a failed line is kept in the editor's state and
 * set or cleared by effects, which leave the text alone and so cause no save. The view and one
 * window handler last until dispose().
 */
import { acceptCompletion, autocompletion, closeBrackets, closeBracketsKeymap, completionStatus } from "@codemirror/autocomplete";
import { defaultKeymap, history, historyKeymap, indentWithTab, redo, undo } from "@codemirror/commands";
import { python, pythonLanguage } from "@codemirror/lang-python";
import { bracketMatching, HighlightStyle, indentOnInput, indentUnit, syntaxHighlighting } from "@codemirror/language";
import { StateEffect, StateField } from "@codemirror/state";
import { Decoration, EditorView, highlightActiveLine, keymap, lineNumbers, placeholder } from "@codemirror/view";
import { tags } from "@lezer/highlight";
import { text } from "../common/kit.js";
import { completeRobot } from "./completion.js";
import "./python.css";

const colors = HighlightStyle.define([
  { tag: tags.keyword, color: "var(--block-vision-light)" },
  { tag: [tags.number, tags.bool, tags.null], color: "var(--block-lights-light)" },
  { tag: tags.string, color: "var(--block-control-light)" },
  { tag: tags.comment, color: "var(--text3)" },
  { tag: tags.function(tags.propertyName), color: "var(--accent-light)" },
  { tag: [tags.function(tags.variableName), tags.function(tags.definition(tags.variableName))], color: "var(--block-gimbal-light)" },
]);

/** Its value is where the failed line begins, or null. */
const setError = StateEffect.define();

/** The mark goes with the next change. */
const errorLine = StateField.define({
  create: () => Decoration.none,
  update(marks, change) {
    const effect = change.effects.find(effect => effect.is(setError));
    // An effect decides first. Without one, any edit drops the mark, and a mere move of the cursor
    // or scroll keeps it.
    if (!effect) return change.docChanged ? Decoration.none : marks;
    return effect.value === null ? Decoration.none : Decoration.set(Decoration.line({ class: "failed" }).range(effect.value));
  },
  provide: field => EditorView.decorations.from(field),
});

/** The text of a Python program, for the editor. */
export class PythonSurface {
  /**
   * #place is the last scroll position seen, undefined until the text is first scrolled.
   */
  #view; #place;

  static canRead = () => true;

  constructor(parent, content, changed) {
    // The first binding that takes a key wins. acceptCompletion declines Tab when no completion is
    // open, so Tab then reaches indentWithTab at the end.
    const keys = [{ key: "Tab", run: acceptCompletion }, ...closeBracketsKeymap, ...defaultKeymap, ...historyKeymap, indentWithTab];
    this.#view = new EditorView({
      parent,
      doc: content,
      extensions: [
        python(), pythonLanguage.data.of({ autocomplete: completeRobot }), syntaxHighlighting(colors),
        autocompletion({ icons: false, positionInfo: () => ({ style: "top: 100%; left: 0" }) }),
        indentUnit.of("    "), indentOnInput(), closeBrackets(), bracketMatching(), history(), keymap.of(keys),
        lineNumbers(), highlightActiveLine(), EditorView.lineWrapping, EditorView.darkTheme.of(true), errorLine,
        placeholder(text("page_python_placeholder")),
        EditorView.updateListener.of(update => update.docChanged && changed()),
        EditorView.domEventObservers({ scroll: (_, view) => { this.#place = view.scrollSnapshot(); } }),
      ],
    });
    this.#view.focus();
    // The letters change their size with the window's. The editor alone would lose its place in a long program.
    window.onresize = () => this.#place && this.#view.dispatch({ effects: this.#place });
  }

  /**
   * Both keys are needed: the draft compares this object as JSON and spreads it into the messages
   * that save and run.
   */
  read = () => ({ pythonCode: this.#view.state.doc.toString(), scratchDescription: "" });
  undo = () => undo(this.#view);
  redo = () => redo(this.#view);
  /**
   * A run changes no text, so the mark of the last error would otherwise stay.
   */
  beginRun = () => this.#view.dispatch({ effects: setError.of(null) });

  dispose() {
    // The handler goes first, since it would dispatch to a destroyed view at the next change of
    // the window's size.
    window.onresize = null;
    this.#view.destroy();
  }

  regainFocus() {
    // The body is the active element when nothing else has the focus; a focus that is somewhere
    // else is left there.
    if (document.activeElement === document.body) this.#view.focus();
  }

  /** Escape closes the completion, then leaves the text, where arrows and Tab can't lead out. */
  takeEscape() {
    // True tells the caller that Escape has been used. The closing itself is left to the
    // completion's own key binding.
    if (completionStatus(this.#view.state) === "active") return true;
    if (!this.#view.hasFocus) return false;
    document.querySelector("[data-name=full]").focus(); // not on Run: whoever goes on with Enter would start the robot
    return true;
  }

  markError(line) {
    const { doc } = this.#view.state;
    if (line < 1) return;
    const { from } = doc.line(Math.min(line, doc.lines));
    this.#view.dispatch({ effects: [setError.of(from), EditorView.scrollIntoView(from, { y: "center" })] });
  }
}
