// Questions and menus above the page. Each gives a promise of the answer.
import { button, element, icon, pressable } from "./elements.js";
import { play, Sound } from "./host.js";
import { text, unit } from "./kit.js";
import { openLayer } from "./navigation.js";
import "./prompts.css";

/** @param fill gets the function that answers, and gives the card; Escape answers null */
function open(look, fill, opened) {
  return new Promise(resolve => {
    const answer = value => {
      close();
      resolve(value);
    };
    const card = fill(answer), scrim = element(`.scrim.${look}`, card);
    if (look === "clear") scrim.onclick = event => event.target === scrim && answer(null);
    else play(Sound.prompt);
    const close = openLayer(scrim, () => answer(null));
    opened?.(card);
  });
}

const card = (title, body, ...buttons) => element(".prompt.raised", element("h2", title), body, element(".buttons", ...buttons));

export const tell = (title, line, ok = text("common_confirm")) =>
  open("dark", answer => card(title, line && element("p", line), button("ok", "primary", ok, () => answer(true))));

/** A prompt for a win, with a star above it. */
export const celebrate = (title, line) => open("dark", answer => {
  const made = card(title, element("p", line), button("ok", "primary", text("common_confirm"), () => answer(true)));
  made.prepend(element(".medal", icon("star")));
  return made;
});

export const confirm = ({ title, line, yes, no = text("common_cancel"), look = "danger" }) => open("dark", answer =>
  card(title, line && element("p", line), button("no", "quiet", no, () => answer(false)), button("yes", look, yes, () => answer(true))));

/** Gives the line that was entered, or null. */
export function askLine({ title, value = "", yes = text("common_confirm"), maxLength = 40 }) {
  const field = Object.assign(element("input.field"), { value, maxLength, spellcheck: false });
  return open("dark", answer => {
    const ok = button("ok", "primary", yes, () => answer(field.value.trim()));
    field.oninput = () => (ok.disabled = field.value.trim() === "");
    field.oninput();
    field.onkeydown = event => {
      if (event.key !== "Enter" || event.isComposing) return;
      event.preventDefault(); // or the key would also press the button that gets the focus back
      ok.click();
    };
    return card(title, field, button("no", "quiet", text("common_cancel"), () => answer(null)), ok);
  }, () => {
    field.focus();
    field.select();
  });
}

/** Rows of { name, symbol, label, action, checked, danger } below a button, or as near to it as they fit. */
export async function menu(anchor, rows) {
  const chosen = await open("clear", answer => element(".sheet.raised", ...rows.map(row =>
    pressable(row.name, row.danger ? "choice.risky" : "choice", () => answer(row),
      icon(row.symbol), element("span", row.label), row.checked && icon("check")))),
  sheet => {
    const at = anchor.getBoundingClientRect(), gap = 12 * unit(), height = sheet.offsetHeight;
    const fitsBelow = at.bottom + height + 2 * gap < innerHeight;
    sheet.style.right = `${innerWidth - (fitsBelow ? at.right : at.left - gap)}px`;
    sheet.style.top = `${fitsBelow ? at.bottom + gap : Math.max(gap, Math.min(at.bottom, innerHeight - gap) - height)}px`;
  });
  await chosen?.action?.();
}

/** Covers the page with the waiting wheel until the work is done, and gives its result. */
export async function waitFor(label, work) {
  const close = openLayer(element(".scrim.dark.waiting", element(".spinner"), element("p", label)), () => {});
  try {
    return await work;
  } finally {
    close();
  }
}
