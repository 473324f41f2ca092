// The pieces that all pages are made of. Strings always become text, never markup.
import { play, Sound } from "./host.js";
import { kit, text } from "./kit.js";
import "./base.css";
import "./controls.css";

/** element("div.card.wide", child, "text"); children that are false or null are left out. */
export function element(selector, ...children) {
  const [tag, ...classes] = selector.split(".");
  const made = document.createElement(tag || "div");
  made.classList.add(...classes);
  made.append(...children.filter(Boolean));
  return made;
}

export function icon(name) {
  if (!(name in kit.icons)) throw new Error(`The icon ${name} is not in needs.json`);
  const made = element("span.icon", String.fromCodePoint(kit.icons[name] || 32));
  made.ariaHidden = true;
  return made;
}

export const picture = path => Object.assign(element("img.picture"), { src: path, alt: "", draggable: false });

/** Anything that can be chosen. Tests and ./drive find it by its name. */
export function pressable(name, look, action, ...children) {
  const made = element(`button.${look}`, ...children);
  made.dataset.name = name;
  made.onclick = event => {
    play(Sound.click);
    action(made, event);
  };
  return made;
}

/** @param look "quiet", "primary" or "danger" */
export const button = (name, look, label, action, symbol) =>
  pressable(name, `button.${look}`, action, symbol && icon(symbol), element("span", label));

export const iconButton = (name, symbol, label, action) =>
  Object.assign(pressable(name, "round", action, icon(symbol)), { ariaLabel: label });

export const backButton = action => iconButton("back", "arrow-left", text("account_back_btn"), action);

/** The row at the top of a page: back, the title, and what stands at the right. */
export const bar = (back, title, ...right) => element("header.bar", backButton(back), element("h1", title), ...right);

/** @param state gives "done", "now" or "later" for the index of a part */
export const stepBar = (count, state) => element(".steps", ...Array.from({ length: count }, (_, i) => element(`i.${state(i)}`)));
