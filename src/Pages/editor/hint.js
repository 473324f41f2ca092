import { button, element, icon } from "../common/elements.js";
import { text } from "../common/kit.js";

/** A line for first use, which stays until it is dismissed. */
export function firstUseHint(key) {
  const node = element(".note.tip.hint", icon("lightbulb-outline"), element("span", text(key)),
    button("hint", "quiet", text("guide_panel_close"), () => node.remove()));
  return node;
}
