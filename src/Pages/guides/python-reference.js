// The Python reference, made from the table of the robot's calls.
import { element } from "../common/elements.js";
import { kit, text } from "../common/kit.js";
import { describe, literal, signature } from "../python/calls.js";
import { showGuide } from "./frame.js";

/**
 * All four texts are made before kind picks one, so each parameter needs a choices array, even an
 * empty one. A Number from 0 to 5 reads "0 … 5".
 */
const takes = ({ kind, min, max, choices }) =>
  ({ Number: `${min} … ${max}`, Word: choices.map(literal).join(", "), Flag: "True, False", Thing: "markers()[0], people()[0]" })[kind];

const entry = call => element(".card.entry",
  element("code", "robot.", element("b", call.name), signature(call)),
  element("p", describe(call)),
  call.parameters.length > 0 && element("dl", ...call.parameters.flatMap(it => [element("dt", it.name), element("dd", takes(it))])));

/**
 * The array sets the order of the sections; within a section the calls keep the order of their
 * table.
 */
export const showPythonReference = () => showGuide(text("page_reference_title"), text("page_reference_line"),
  ["Waits", "Order", "Sense"].map(kind => element("section",
    element("h2", text(`page_reference_${kind.toLowerCase()}`)), ...kit.calls.filter(call => call.kind === kind).map(entry))));
