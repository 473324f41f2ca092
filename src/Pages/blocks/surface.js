import * as Blockly from "blockly/core";
import { element, iconButton } from "../common/elements.js";
import { play, Sound } from "../common/host.js";
import { text, unit } from "../common/kit.js";
import { defineBlocks, startType } from "./definitions.js";
import { blockAtLine, isRoot, loadBlocks, pythonOf, toPython } from "./generator.js";
import { blocklyOptions } from "./look.js";
import { program } from "./notation.js";
import { colours, parameterOf } from "./robot-blocks.js";
import { blocksOf, categories, variableTypes } from "./toolbox.js";

/** Units of the page to a pixel of Blockly's. */
const blockScale = 1.2;
/** In Blockly's pixels: the height of a block and a half. */
const roomForMore = 72;
const zoomStep = 1.2, leastZoom = 0.45, mostZoom = 1.5;

const fullToolbox = () => ({
  kind: "categoryToolbox",
  contents: Object.keys(categories).map(name => ({
    kind: "category",
    name: text(`page_category_${name}`),
    toolboxitemid: name,
    ...(name in variableTypes ? { custom: name } : name === "functions" ? { custom: "PROCEDURE" } : { contents: blocksOf(name) }),
  })),
});

const isTyped = field => field instanceof Blockly.FieldNumber || field instanceof Blockly.FieldTextInput;

/** Tab leads from number to number. In the library, Blockly's own way to the next one goes round for ever. */
function leadTabThrough(library) {
  const navigator = library.getNavigator();
  for (const [way, step] of Object.entries({ getInNode: 1, getOutNode: -1 })) {
    const usual = navigator[way];
    navigator[way] = function(node, ...more) {
      const isTyping = node instanceof Blockly.Field && Blockly.WidgetDiv.isVisible();
      if (!isTyping) return usual.call(this, node, ...more);
      const fields = library.getAllBlocks(true).flatMap(block => [...block.getFields()]).filter(isTyped);
      return fields[fields.indexOf(node) + step] ?? null;
    };
  }
}

/** Blockly makes the frame of the focus as high as the page, also where the row of offered blocks lies above it. */
function fitFrame(workspace) {
  const usual = workspace.resizeWorkspaceRing;
  workspace.resizeWorkspaceRing = function(ring, inset) {
    usual.call(this, ring, inset);
    ring.setAttribute("height", Math.max(0, this.getMetrics().viewHeight - 2 * inset));
  };
}

/** A workspace of blocks, for the editor and the lessons. */
export class BlockSurface {
  #workspace; #resizing; #glowing; #failed; #step; #offered;
  #zoom = 1;
  #codeOfRun = "";

  /** @param content Blockly's JSON, or "" for a new program */
  static canRead(content) {
    defineBlocks();
    try {
      return content === "" || (content.trimStart().startsWith("{") && !!pythonOf(JSON.parse(content)));
    } catch {
      return false;
    }
  }

  /** @param step of a lesson, whose few blocks stand in place of all categories */
  constructor(parent, content, changed, step) {
    const area = element(".blocks");
    parent.append(area, element(".zoom",
      iconButton("smaller", "minus", text("page_smaller"), () => this.#zoomBy(1 / zoomStep)),
      iconButton("larger", "plus", text("page_larger"), () => this.#zoomBy(zoomStep))));
    const workspace = (this.#workspace = Blockly.inject(area, {
      ...blocklyOptions(),
      toolbox: step ? { kind: "flyoutToolbox", contents: [] } : fullToolbox(),
      horizontalLayout: !!step,
      maxInstances: { [startType]: 1 },
      move: { scrollbars: true, drag: true, wheel: true },
      zoom: { startScale: blockScale * unit(), minScale: 0.1, maxScale: 10, pinch: false },
    }));
    workspace.getFlyout().getFlyoutScale = () => blockScale * unit();
    leadTabThrough(workspace.getFlyout().getWorkspace());
    const { mover } = Blockly.KeyboardMover; // while keys carry a block, Blockly is deaf to the mouse
    area.addEventListener("pointerdown", () => mover.isMoving() && mover.finishMove(), true);
    fitFrame(workspace);
    for (const [category, type] of Object.entries(variableTypes)) this.#offerVariables(category, type);

    Blockly.Events.disable();
    try {
      loadBlocks(workspace, content ? JSON.parse(content) : program());
    } finally {
      Blockly.Events.enable();
    }
    if (step) this.#prepareLesson(area, step);
    this.#dimLooseBlocks();
    workspace.addChangeListener(event => this.#onEvent(event, changed));
    this.#resizing = new ResizeObserver(() => this.#fit());
    this.#resizing.observe(area);
    if (document.activeElement.matches(":focus-visible")) this.#takeKeys();
  }

  read() {
    const scratchDescription = JSON.stringify(Blockly.serialization.workspaces.save(this.#workspace));
    return { pythonCode: toPython(this.#workspace), scratchDescription };
  }

  undo = () => this.#workspace.undo(false);
  redo = () => this.#workspace.undo(true);

  /** The button may have been let go in another window. */
  regainFocus = () => this.#workspace.cancelCurrentGesture();

  dispose() {
    this.#resizing.disconnect();
    this.#workspace.hideChaff();
    this.#workspace.dispose();
  }

  /** Escape first closes what is open: a field, a menu or a category. */
  takeEscape() {
    const workspace = this.#workspace, flyout = workspace.getFlyout();
    if (Blockly.WidgetDiv.isVisible() || Blockly.DropDownDiv.isVisible() || workspace.isDragging()) return true;
    if (!flyout.autoClose || !flyout.isVisible()) return false;
    workspace.hideChaff();
    return true;
  }

  beginRun() {
    this.#workspace.hideChaff();
    this.#codeOfRun = toPython(this.#workspace);
    this.#failed = this.#moveClass("failed", this.#failed, null);
  }

  glow(id) {
    this.#glowing = this.#moveClass("glowing", this.#glowing, id);
  }

  /** Red, green and blue, if this block gives the lights a named colour. */
  colourOf = id => colours[this.#workspace.getBlockById(id)?.getFieldValue("colour")];

  markError(line) {
    this.#failed = this.#moveClass("failed", this.#failed, blockAtLine(this.#codeOfRun, line) ?? this.#glowing);
    const block = this.#workspace.getBlockById(this.#failed);
    if (block) this.#workspace.scrollBoundsIntoView(block.getBoundingRectangleWithoutChildren());
  }

  /** The page's focus begins on Run, where Enter would start the robot. Whoever came by keys goes on with the blocks. */
  #takeKeys() {
    const workspace = this.#workspace, focus = place => Blockly.getFocusManager().focusNode(place.getTopBlocks(true)[0] ?? place);
    Blockly.keyboardNavigationController.setIsActive(true);
    focus(workspace);
    if (this.#step) focus(workspace.getFlyout().getWorkspace()); // an offered block joins the one that had the focus before
  }

  /** A lesson offers no second start, and its small workspace shows all blocks with room for more. */
  #prepareLesson(area, step) {
    const workspace = this.#workspace;
    this.#step = step;
    this.#offerBlocks(); // only now are the variables there that they name
    for (const block of workspace.getBlocksByType(startType)) block.setDeletable(false);
    Blockly.renderManagement.triggerQueuedRenders();
    const wanted = (workspace.getBlocksBoundingBox().bottom + roomForMore) * workspace.scale;
    this.#zoom = Math.min(1, Math.max(leastZoom, (area.clientHeight - workspace.getFlyout().getHeight()) / wanted));
  }

  /** Beside its few blocks, a lesson offers again what it gave and the program no longer has. */
  #offerBlocks() {
    const workspace = this.#workspace, { tools, given } = this.#step, present = workspace.getAllBlocks().map(block => block.type);
    const contents = [...tools, ...given.filter(({ type }) => {
      const place = present.indexOf(type);
      delete present[place];
      return place < 0;
    })];
    const offered = contents.map(({ type }) => type).join();
    if (offered === this.#offered || workspace.isDragging()) return;
    this.#offered = offered;
    workspace.updateToolbox({ kind: "flyoutToolbox", contents });
  }

  #moveClass(name, from, to) {
    if (from === to) return to;
    this.#workspace.getBlockById(from)?.removeClass(name);
    this.#workspace.getBlockById(to)?.addClass(name);
    return to;
  }

  #offerVariables(category, type) {
    const workspace = this.#workspace;
    // The prompt takes the focus, which closes the category.
    const reopen = () => Blockly.getFocusManager().focusNode(workspace.getToolbox().getToolboxItemById(category));
    workspace.registerButtonCallback(category, () => Blockly.Variables.createVariableButtonHandler(workspace, reopen, type));
    workspace.registerToolboxCategoryCallback(category, () => {
      const ids = workspace.getVariableMap().getVariablesOfType(type).map(variable => variable.getId());
      const create = { kind: "button", text: text(`page_new_${category}`), callbackkey: category };
      return [create, ...(ids.length > 0 ? blocksOf(category, ids) : [])];
    });
  }

  #onEvent(event, changed) {
    if (event.isUiEvent) return;
    const { BLOCK_CHANGE, BLOCK_DELETE, BLOCK_MOVE } = Blockly.Events, block = this.#workspace.getBlockById(event.blockId);
    if (event.type === BLOCK_MOVE && event.newParentId && event.reason?.includes("connect")) play(Sound.blockClick);
    if (event.type === BLOCK_DELETE && !event.wasShadow) play(Sound.blockDelete);
    if (event.type === BLOCK_CHANGE) this.#limit(block);
    if (event.type === BLOCK_CHANGE && block?.getParent()?.type === "robot_note") this.#playNote(block);
    this.#failed = this.#moveClass("failed", this.#failed, null);
    this.#dimLooseBlocks();
    if (this.#step) this.#offerBlocks();
    changed();
  }

  /** A number that the robot can't do becomes the nearest one that it can. */
  #limit(block) {
    const parameter = parameterOf(block), entered = block?.getFieldValue("NUM");
    if (!parameter) return;
    const possible = Math.min(parameter.max, Math.max(parameter.min, entered));
    if (possible !== Number(entered)) block.setFieldValue(possible, "NUM");
  }

  /** Lets the user hear a pitch when it is entered. */
  #playNote(number) {
    if (parameterOf(number)?.name === "pitch") play(Sound.firstNote + Math.round(number.getFieldValue("NUM")));
  }

  #dimLooseBlocks() {
    for (const block of this.#workspace.getAllBlocks()) block.getSvgRoot().classList.toggle("loose", !block.getParent() && !isRoot(block));
  }

  #zoomBy(factor) {
    this.#zoom = Math.min(mostZoom, Math.max(leastZoom, this.#zoom * factor));
    this.#fit();
  }

  /** Keeps the upper left corner where it is while the page changes its size. */
  #fit() {
    const workspace = this.#workspace, scale = blockScale * unit() * this.#zoom, { scrollX, scrollY, scale: before } = workspace;
    if (scale !== before) workspace.setScale(scale);
    Blockly.svgResize(workspace);
    workspace.scroll(scrollX * scale / before, scrollY * scale / before);
  }
}
