// Makes Blockly look and ask like the rest of the application.
import * as Blockly from "blockly/core";
import { element, icon } from "../common/elements.js";
import { kit, text } from "../common/kit.js";
import { askLine, confirm, tell } from "../common/prompts.js";
import { toast, ToastType } from "../common/toast.js";
import { defineBlocks } from "./definitions.js";
import { categories } from "./toolbox.js";
import "./blocks.css";

/** Blockly's own blocks take the colours of our categories. */
const standardStyles = {
  loop_blocks: "control", logic_blocks: "control", math_blocks: "numbers", text_blocks: "numbers", procedure_blocks: "functions",
};

/**
 * Registered below under Blockly's own name for categories, so every category of a toolbox is made
 * from it. Its id is the toolboxitemid that surface.js sets, which has to be a key of categories,
 * or there is no icon to look up.
 */
class Category extends Blockly.ToolboxCategory {
  createIconDom_() {
    const name = this.getId(), made = icon(categories[name]);
    made.style.color = `var(--block-${name}-light)`;
    return made;
  }

  createDom_() {
    const made = super.createDom_();
    made.dataset.name = this.getId();
    return made;
  }
}

function makeTheme() {
  const { blend } = Blockly.utils.colour, dark = kit.colors.shade;
  const style = category => {
    const color = kit.colors[`block.${category}`];
    // A larger factor keeps more of the first colour: 0.65 leaves 65 percent of the category's
    // colour and mixes in 35 percent of the shade, so a channel of 200 over 0 becomes 130.
    return { colourPrimary: color, colourSecondary: blend(color, dark, 0.65), colourTertiary: blend(color, dark, 0.6) };
  };
  // Pairs of style name and category. Our own categories stand for themselves, as in chassis with
  // chassis, while loop_blocks is paired with control and so gets the colours of block.control.
  const names = [...Object.keys(categories).map(name => [name, name]), ...Object.entries(standardStyles)];
  return Blockly.Theme.defineTheme("wheelhouse", {
    blockStyles: Object.fromEntries(names.map(([name, category]) => [name, style(category)])),
    fontStyle: { family: getComputedStyle(document.body).fontFamily, weight: "500", size: 14 },
    componentStyles: {
      flyoutBackgroundColour: kit.colors.card,
      flyoutOpacity: 1,
      scrollbarColour: kit.colors.track,
      insertionMarkerColour: kit.colors.mark,
      insertionMarkerOpacity: 0.25,
      selectedGlowColour: kit.colors.focus,
      replacementGlowColour: kit.colors.focus,
    },
  });
}

function changeMenus(items) {
  // The registry is shared by all workspaces and throws for an item that is not there, so this may
  // run only once.
  for (const item of ["blockHelp", "blockInline"]) items.unregister(item);
  // Blockly would count the numbers in a block as blocks
  items.getItem("blockDelete").displayText = () => Blockly.Msg.DELETE_BLOCK;
  items.getItem("workspaceDelete").displayText = () => text("page_delete_blocks");
  for (const item of ["undoWorkspace", "redoWorkspace"]) delete items.getItem(item).associatedKeyboardShortcut; // it is named in English
}

/** Half a metre is 0,5 to many. Blockly would drop the comma, as it rightly does in 1,000.5 and 1,000,000. */
function readCommas(field) {
  field.getValueFromEditorText_ = entered => {
    // NFKC turns full-width digits and commas into plain ones, so the test below sees them too.
    const text = entered.normalize("NFKC");
    // Matches a single comma with no point after it. So 1.234,5 loses its point and becomes
    // 1234.5, while 1,000.5 and 1,000,000 stay as they are for Blockly.
    return /^[^,]*,[^,.]*$/.test(text) ? text.replace(/[.\s]/g, "").replace(",", ".") : text;
  };
}

let theme;

/** The options that all workspaces share. */
export function blocklyOptions() {
  // What follows changes Blockly for the whole page, so the theme also marks that it is done. It
  // waits for the first call because the theme reads the font of the body.
  if (!theme) {
    defineBlocks();
    theme = makeTheme();
    Object.assign(Blockly.config, { snapRadius: 48, connectingSnapRadius: 64 }); // young hands don't aim exactly
    Blockly.Scrollbar.scrollbarThickness = 11;
    Object.assign(Blockly.FlyoutButton, { TEXT_MARGIN_X: 24, TEXT_MARGIN_Y: 14, BORDER_RADIUS: 14 });
    // The last argument permits replacing a registered class; without it Blockly throws, as the
    // name is taken.
    Blockly.registry.register(Blockly.registry.Type.TOOLBOX_ITEM, Blockly.ToolboxCategory.registrationName, Category, true);
    changeMenus(Blockly.ContextMenuRegistry.registry);
    readCommas(Blockly.FieldNumber.prototype);
    Blockly.Toast.createDom = (_, { message }) => {
      toast(message, ToastType.normal);
      return element(""); // for Blockly to move
    };
    // Blockly hands over callbacks where our prompts give promises, so each answer is passed on by
    // then.
    Blockly.dialog.setAlert((message, done) => tell(message).then(done));
    Blockly.dialog.setConfirm((title, done) => confirm({ title, yes: text("page_delete") }).then(yes => done(!!yes)));
    Blockly.dialog.setPrompt((title, value, done) => askLine({ title, value }).then(done));
  }
  return {
    theme, renderer: "zelos", rendererOverrides: { CORNER_RADIUS: 7 }, media: "media/",
    sounds: false, trashcan: false, comments: false, collapse: false, disable: false,
  };
}
