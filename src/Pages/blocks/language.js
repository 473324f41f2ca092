// Blockly's own words, which stand beside ours on the blocks and in their menus, in the page's language.
import * as Blockly from "blockly/core";
import * as de from "blockly/msg/de";
import * as en from "blockly/msg/en";
import * as es from "blockly/msg/es";
import * as fr from "blockly/msg/fr";
import * as ja from "blockly/msg/ja";
import * as ko from "blockly/msg/ko";
import * as ru from "blockly/msg/ru";
import * as zh from "blockly/msg/zh-hans";
import * as zhHant from "blockly/msg/zh-hant";
import { language, text } from "../common/kit.js";

/** Where Blockly's translation is missing, reads badly or names a thing otherwise than our texts do. */
const betterWords = {
  de: {
    KEYBOARD_NAV_WORKSPACE_NAVIGATION_HINT: "Die Pfeiltasten führen von Block zu Block",
    KEYBOARD_NAV_BLOCK_NAVIGATION_HINT: "%1 führt in den Block hinein",
    KEYBOARD_NAV_FLYOUT_LABEL_HINT: "Die Pfeiltasten führen zu den Blöcken, %1 zur nächsten Überschrift",
    KEYBOARD_NAV_CONSTRAINED_MOVE_HINT: "Verschiebe den Block mit den Pfeiltasten und lege ihn mit %1 ab",
    KEYBOARD_NAV_UNCONSTRAINED_MOVE_HINT: "Verschiebe den Block frei mit %1 und den Pfeiltasten und lege ihn mit %2 ab",
    KEYBOARD_NAV_COPIED_HINT: "Kopiert. Füge mit Strg + V ein.", // %1 would name the key in English
    KEYBOARD_NAV_CUT_HINT: "Ausgeschnitten. Füge mit Strg + V ein.",
    CONTROL_KEY: "Strg",
    DELETE_KEY: "Entf",
    DELETE_BLOCK: "Block löschen",
    CLEAN_UP: "Blöcke aufräumen",
  },
  es: {
    KEYBOARD_NAV_WORKSPACE_NAVIGATION_HINT: "Las flechas llevan de bloque en bloque",
    KEYBOARD_NAV_BLOCK_NAVIGATION_HINT: "%1 lleva al interior del bloque",
    KEYBOARD_NAV_FLYOUT_LABEL_HINT: "Las flechas llevan a los bloques; %1, al título siguiente",
    KEYBOARD_NAV_CONSTRAINED_MOVE_HINT: "Mueve el bloque con las flechas y suéltalo con %1",
    KEYBOARD_NAV_UNCONSTRAINED_MOVE_HINT: "Mueve el bloque libremente con %1 y las flechas, y suéltalo con %2",
    KEYBOARD_NAV_COPIED_HINT: "Copiado. Pega con %1.",
    KEYBOARD_NAV_CUT_HINT: "Cortado. Pega con %1.",
  },
  fr: {
    KEYBOARD_NAV_WORKSPACE_NAVIGATION_HINT: "Les flèches mènent de bloc en bloc",
    KEYBOARD_NAV_BLOCK_NAVIGATION_HINT: "%1 mène à l’intérieur du bloc",
    KEYBOARD_NAV_FLYOUT_LABEL_HINT: "Les flèches mènent aux blocs, %1 au titre suivant",
  },
  ru: {
    KEYBOARD_NAV_WORKSPACE_NAVIGATION_HINT: "Стрелки ведут от блока к блоку",
    KEYBOARD_NAV_BLOCK_NAVIGATION_HINT: "%1 ведёт внутрь блока",
    KEYBOARD_NAV_FLYOUT_LABEL_HINT: "Стрелки ведут к блокам, %1 — к следующему заголовку",
  },
  zh: {
    PROCEDURES_DEFNORETURN_TITLE: "定义",
    PROCEDURES_DEFRETURN_TITLE: "定义",
    VARIABLES_SET: "将 %1 设为 %2",
    LOGIC_BOOLEAN_TRUE: "真",
    LOGIC_BOOLEAN_FALSE: "假",
    DELETE_BLOCK: "删除积木",
    CLEAN_UP: "整理积木",
    KEYBOARD_NAV_COPIED_HINT: "已复制。按 %1 粘贴。",
    KEYBOARD_NAV_CUT_HINT: "已剪切。按 %1 粘贴。",
  },
  zhHant: {
    PROCEDURES_DEFNORETURN_TITLE: "定義",
    PROCEDURES_DEFRETURN_TITLE: "定義",
    VARIABLES_SET: "將 %1 設為 %2",
    MATH_CHANGE_TITLE: "讓 %1 加 %2",
    CONTROLS_WHILEUNTIL_OPERATOR_WHILE: "條件成立時重複",
    CONTROLS_FLOW_STATEMENTS_OPERATOR_BREAK: "跳出迴圈",
    CONTROLS_FLOW_STATEMENTS_OPERATOR_CONTINUE: "繼續下一輪迴圈",
    DELETE_BLOCK: "刪除積木",
    CLEAN_UP: "整理積木",
    KEYBOARD_NAV_WORKSPACE_NAVIGATION_HINT: "用方向鍵在積木之間移動",
    KEYBOARD_NAV_BLOCK_NAVIGATION_HINT: "按 %1 進入積木內部",
    KEYBOARD_NAV_FLYOUT_LABEL_HINT: "用方向鍵選擇積木，或按 %1 到下一個標題",
  },
};

/** Blockly's words that begin a statement; ours begin with a capital. */
const statementWords = ["CONTROLS_REPEAT_TITLE", "CONTROLS_IF_MSG_IF", "CONTROLS_IF_MSG_ELSE", "CONTROLS_IF_MSG_ELSEIF",
  "CONTROLS_WHILEUNTIL_OPERATOR_WHILE", "CONTROLS_WHILEUNTIL_OPERATOR_UNTIL", "CONTROLS_FLOW_STATEMENTS_OPERATOR_BREAK",
  "CONTROLS_FLOW_STATEMENTS_OPERATOR_CONTINUE", "VARIABLES_SET", "MATH_CHANGE_TITLE", "TEXT_PRINT_TITLE"];

/** The "do" before the blocks inside another: the shape says it. */
const needlessWords = ["CONTROLS_REPEAT_INPUT_DO", "CONTROLS_IF_MSG_THEN", "CONTROLS_WHILEUNTIL_INPUT_DO"];

/**
 * Fills Blockly's message table in layers: its own translation, then our replacements, then
 * changes to single messages. Each step works on what the one before left, so the order matters.
 * defineBlocks calls this before it defines anything, because definitions copy some messages at
 * once. Blockly's own blocks look theirs up when a block is made, so they get the changed words
 * too.
 */
export function useLanguage() {
  // setLocale copies messages into this same object, so the reference stays good after the call.
  const { Msg } = Blockly;
  // The names in this object are the language codes that the page uses, and those in betterWords
  // must be the same. A language without an entry gets English.
  Blockly.setLocale({ de, en, es, fr, ja, ko, ru, zh, zhHant }[language] ?? en);
  // After setLocale, which would overwrite these, and before the capitals, so that replaced words
  // get them as well. Languages without better words give undefined here, which Object.assign
  // skips.
  Object.assign(Msg, betterWords[language], { DELETE_ALL_BLOCKS: text("page_delete_blocks_title") });
  // "if" becomes "If", while scripts without capitals and messages that begin with "%1" stay as
  // they are. An empty message has no first character and would throw, so a key must not be in
  // needlessWords as well if that loop ever moves above this one.
  for (const key of statementWords) Msg[key] = Msg[key][0].toUpperCase() + Msg[key].slice(1);
  // Set to empty rather than deleted, because Blockly's blocks still refer to these keys.
  for (const key of needlessWords) Msg[key] = "";
  // Changes German alone: "%1-mal:" becomes "%1 Mal". Where a translation lacks "-mal:", replace
  // returns it unchanged, so no check of the language is needed.
  Msg.CONTROLS_REPEAT_TITLE = Msg.CONTROLS_REPEAT_TITLE.replace("-mal:", " Mal"); // the number stands apart, so a hyphen would dangle
}
