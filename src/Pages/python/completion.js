/*
 * Completes what is typed around `robot` from the table of calls that the reference uses too. The
 * syntax tree rules out comments and plain strings; the text before the cursor then decides
 * between a call's words, the calls, and `robot` itself. The first that fits wins, and null offers
 * nothing.
 */
import { snippetCompletion } from "@codemirror/autocomplete";
import { syntaxTree } from "@codemirror/language";
import { kit } from "../common/kit.js";
import { callNamed, describe, literal, signature } from "./calls.js";

/** They are offered in the order of their table, which begins with driving. */
function option(call, index) {
  // Only parameters without a default are filled in: "(metres, speed=0.5)" inserts metres alone.
  // One with choices starts with its first choice.
  const needed = call.parameters.filter(parameter => parameter.default === null)
    .map(({ name, choices }) => `\${${choices.length > 0 ? literal(choices[0]) : name}}`);
  const shown = { label: call.name, detail: signature(call), info: describe(call), boost: -index };
  return snippetCompletion(`${call.name}(${needed.join(", ")})\${}`, shown);
}

/** Offers `robot`, its calls after the dot, and the words that a call takes between quotes. */
export function completeRobot(context) {
  const inside = syntaxTree(context.state).resolveInner(context.pos, -1).name;
  if (inside === "Comment") return null;
  // This is tried before strings are turned away, as the word being typed is itself in one. In
  // robot.a("le the name is "a" and "le" is what gets replaced.
  const quoted = context.matchBefore(/\brobot\.\w+\([^()"']*["']\w*/);
  if (quoted) {
    const [, name, begun] = quoted.text.match(/^robot\.(\w+).*["'](\w*)$/);
    const words = callNamed(name)?.parameters.flatMap(parameter => parameter.choices) ?? [];
    return { from: context.pos - begun.length, options: words.map(label => ({ label })) };
  }
  if (inside === "String") return null;
  const member = context.matchBefore(/\brobot\.\w*/);
  if (member) return { from: member.from + "robot.".length, options: kit.calls.map(option), validFor: /^\w*$/ };
  const word = context.matchBefore(/[\w.]+/);
  return word && !word.text.includes(".") ? { from: word.from, options: [{ label: "robot", boost: 50 }] } : null;
}
