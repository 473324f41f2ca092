// The block guide: each block of the toolbox as the editor draws it, with what it does.
import * as Blockly from "blockly/core";
import { listType } from "../blocks/definitions.js";
import { blocklyOptions } from "../blocks/look.js";
import { blocksOf, categories } from "../blocks/toolbox.js";
import { element, icon } from "../common/elements.js";
import { text } from "../common/kit.js";
import { showGuide } from "./frame.js";

/**
 * The margin is in the drawing's own units, so it is scaled too: a block 100 wide gets a viewBox
 * of 104 and is shown 88.4 wide.
 */
const scale = 0.85, margin = 2;

/** A copy of the block's drawing, which needs no workspace of its own. */
function entry(workspace, state) {
  const block = Blockly.serialization.blocks.append(state, workspace);
  // Blockly puts rendering off to a later frame, but the size is measured on the next line.
  Blockly.renderManagement.triggerQueuedRenders();
  const { width, height } = block.getSvgRoot().getBBox(), drawing = block.getSvgRoot().cloneNode(true);
  const svg = Blockly.utils.dom.createSvgElement("svg", {
    viewBox: `${-margin} ${-margin} ${width + 2 * margin} ${height + 2 * margin}`,
    width: (width + 2 * margin) * scale,
  });
  // The transform holds the block's place in the workspace and would move the copy out of a
  // viewBox that begins at the corner.
  drawing.removeAttribute("transform");
  svg.append(drawing);
  const holder = element("div", svg), description = Blockly.Tooltip.getTooltipOfObject(block);
  holder.className = workspace.getInjectionDiv().className; // the styles of blocks hang on it
  // The copy and the description have been taken, so the block can go; the workspace is empty
  // again for the next entry.
  block.dispose();
  return element(".card.entry.block", holder, element("p", description));
}

/**
 * One workspace draws all the entries in turn. Its element is put into the document first, as
 * getBBox can measure only what is laid out.
 */
export function showBlockGuide() {
  const studio = element(".studio");
  document.body.append(studio);
  const workspace = Blockly.inject(studio, blocklyOptions());
  const variables = workspace.getVariableMap();
  // Only these two categories have blocks that need a variable; for the others ids[name] is
  // undefined.
  const ids = {
    variables: [variables.createVariable(text("page_lesson_count_variable")).getId()],
    lists: [variables.createVariable(text("page_guide_list"), listType).getId()],
  };
  showGuide(text("page_guide_title"), text("page_hint_blocks"), Object.entries(categories).map(([name, symbol]) => {
    const sign = icon(symbol);
    sign.style.color = `var(--block-${name}-light)`;
    const entries = blocksOf(name, ids[name]).map(state => entry(workspace, state));
    return element("section", element("h2", sign, text(`page_category_${name}`)), ...entries);
  }));
}
