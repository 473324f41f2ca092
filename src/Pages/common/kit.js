// What the application has written into kit.js for its pages: texts, colours, fonts, icons and the robot's calls.
export const kit = globalThis.pageKit;

export let language = kit.language;

export function setLanguage(name) {
  language = name;
}

/** The text of a key, with its places such as {name} filled. */
export function text(key, values = {}) {
  const found = kit.texts[language][key];
  if (found === undefined) throw new Error(`There is no text ${key}`);
  return found.replace(/\{(\w+)\}/g, (place, name) => values[name] ?? place);
}

/** Pixels of one unit. Style sheets count in rem, which is 100 units. */
export const unit = () => parseFloat(getComputedStyle(document.documentElement).fontSize) / 100;

const fonts = [
  ["Inter", "Inter-Regular.otf", "400"], ["Inter", "Inter-Medium.otf", "500"], ["Inter", "Inter-SemiBold.otf", "600"],
  ["Inter Display", "InterDisplay-SemiBold.otf", "600"], ["Icons", "materialdesignicons-webfont.ttf", "400"],
];

const addFont = (family, file, weight) => {
  const face = new FontFace(family, `url("${kit.fonts}/${file}")`, { weight });
  document.fonts.add(face);
  return face;
};

/** Gives the page the theme and the language. Blocks measure their texts, so the fonts must be there first. */
export async function dress() {
  const root = document.documentElement;
  root.lang = { zh: "zh-CN", zhHant: "zh-TW" }[language] ?? language;
  for (const [name, color] of Object.entries(kit.colors)) root.style.setProperty(`--${name.replaceAll(".", "-")}`, color);
  addFont("Packaged CJK", "NotoSansCJK-Regular.ttc", "400"); // large, and loaded only where the system lacks it
  await Promise.allSettled(fonts.map(font => addFont(...font).load()));
}
