/*
 * Puts the error reports and listeners in place first, so that a failure in the later steps is
 * reported too, then asks for the language and the notch height at once and dresses the page
 * before toasts are taken.
 */
import { ask, bridge, send } from "./host.js";
import { dress, kit, setLanguage } from "./kit.js";
import { toast } from "./toast.js";

const LogLevel = { error: 2 };

/** What every page does that can talk to the application. */
export async function startInApplication() {
  const report = content => send("debugLog", { content, level: LogLevel.error });
  addEventListener("error", event => report(event.error?.stack ?? event.message));
  addEventListener("unhandledrejection", event => report(event.reason?.stack ?? event.reason));
  addEventListener("contextmenu", event => event.preventDefault());
  for (const type of ["compositionstart", "compositionend"])
    addEventListener(type, () => document.body.classList.toggle("composing", type === "compositionstart"));

  const [{ languageID }, { notchHeight }] = await Promise.all([ask("getLang"), ask("getNotchHeight")]);
  // Must come before dress(), which takes the root's lang from it.
  setLanguage(kit.languages[languageID]);
  document.documentElement.style.setProperty("--notch", `${notchHeight}px`);
  await dress();
  bridge.toast = ({ type, content }) => toast(content, type);
}
