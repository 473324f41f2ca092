// The feedback page: a text and the system's information, posted to the feedback service.
import { bar, button, element } from "../common/elements.js";
import { ask, bridge, send } from "../common/host.js";
import { kit, text } from "../common/kit.js";
import { showPage } from "../common/navigation.js";
import { tell, waitFor } from "../common/prompts.js";
import { startInApplication } from "../common/start.js";
import "./feedback.css";

const unauthorized = 401, timeoutMilliseconds = 15_000, longestText = 4000;

let handedToken = "";
bridge.loadFeedBack = token => (handedToken = token);

// The page's file can't know the address. A second policy can only narrow the first.
document.head.append(Object.assign(element("meta"), { httpEquiv: "Content-Security-Policy", content: `connect-src ${kit.feedback}` }));

/**
 * @returns the status, which is 0 when there was no answer, and the file's name when the service keeps feedback on this machine.
 * Only JSON is from the service: a proxy's page says nothing of what became of the text.
 */
async function post(message, system) {
  // The token that was handed over at the start may be of a user who has signed out since.
  const token = (await ask("getPassport")).pz ?? handedToken;
  try {
    const body = JSON.stringify({ token, text: message, ...system });
    const reply = await fetch(kit.feedback, { method: "POST", body, signal: AbortSignal.timeout(timeoutMilliseconds) });
    const answer = await reply.json().catch(() => undefined);
    return { status: reply.status, ok: reply.ok && answer !== undefined, file: answer?.file };
  } catch {
    return { status: 0 };
  }
}

async function show() {
  const { appVersion, firmwareVersion, deviceModule, osType } = await ask("getSystemInfo");
  const system = { appVersion, firmwareVersion, deviceModule, osType };
  const field = Object.assign(element("textarea.field"),
    { placeholder: text("page_feedback_hint"), maxLength: longestText, spellcheck: false });
  const goHome = () => send("goHome");

  async function submit() {
    const { status, ok, file } = await waitFor(kit.keepsFeedback ? "" : text("page_feedback_sending"), post(field.value.trim(), system));
    if (status === unauthorized) return send("loginExpired");
    if (!ok) return tell(text("page_feedback_failed_title"), text("page_feedback_failed_line"));
    field.value = "";
    field.oninput();
    await tell(text("page_feedback_thanks"), file ? text("page_feedback_kept", { file }) : text("page_feedback_sent"));
  }

  const sendButton = button("send", "primary", text(kit.keepsFeedback ? "account_save_btn" : "page_feedback_send"), submit);
  field.oninput = () => (sendButton.disabled = field.value.trim() === "");
  field.oninput();
  const facts = Object.entries(system).map(([name, value]) =>
    element("div", element("small", text(`page_feedback_${name.toLowerCase()}`)), element("div", value)));
  const heading = element("h2", text(kit.keepsFeedback ? "page_feedback_stays" : "page_feedback_attached"));
  const side = element("aside", element(".card", heading, ...facts), sendButton);
  showPage(element(".page.wide", bar(goHome, text("page_feedback_title")), element(".feedback", field, side)), goHome);
  field.focus();
}

startInApplication().then(show);
