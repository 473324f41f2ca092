// What can be done with a stored program, and how programs come in from outside.
import { element } from "../common/elements.js";
import { ask, escape, HostError, send } from "../common/host.js";
import { text } from "../common/kit.js";
import { askLine, confirm, tell, waitFor } from "../common/prompts.js";
import { toast, ToastType } from "../common/toast.js";

/** By the number that a program in the slot has as its type. */
export const slots = {
  1: { name: "skill", symbol: "code-braces" },
  2: { name: "button", symbol: "power" },
};

/**
 * The actions here report a refusal by the application through this toast; the slot and the
 * download explain theirs in a dialog.
 */
const failed = () => toast(text("page_failed"), ToastType.error);

/**
 * An empty answer ends it before the application is asked. Nothing is changed in program itself:
 * the list reads its programs again after the menu.
 */
async function rename({ guid, title: value }) {
  const title = await askLine({ title: text("page_rename"), value, yes: text("account_save_btn") });
  if (title && (await ask("renameProgram", { guid, title })).error) failed();
}

/**
 * The application is asked to delete only after the user has agreed; a refusal of the question
 * ends it without a message.
 */
async function remove({ guid, title }) {
  const question = { title: text("page_delete_title", { title }), line: text("page_delete_line"), yes: text("page_delete") };
  if ((await confirm(question)) && (await ask("deleteProgram", { guid })).error) failed();
}

async function share({ guid }) {
  if ((await ask("shareProgram", { guid })).error) failed();
}

async function copy({ guid }) {
  const { error, rawScratchContent } = await ask("getRawDspContent", { guid });
  if (error) return failed();
  // execCommand copies the selection of the document, so the text has to stand in a field there
  // while it is copied. Selecting it can take the focus, which is why the focused element is
  // remembered first and gets it back at the end.
  const focused = document.activeElement, field = Object.assign(element("textarea"), { value: rawScratchContent });
  document.body.append(field);
  field.select();
  const copied = document.execCommand("copy");
  field.remove();
  focused.focus();
  if (copied) toast(text("page_copied"));
  else failed();
}

/** Choosing the slot that a program has takes it out. */
async function toggleSlot({ guid, type }, slot) {
  // Type 0 means no slot. A program of type 1 sends 0 when slot 1 is chosen and 2 when slot 2 is
  // chosen, so it is in one slot at most.
  const { error } = await waitFor(text("page_uploading"), ask("setProgramType", { guid, type: type === slot ? 0 : slot }));
  if (error) await tell(text("page_slot_failed_title"), text("page_slot_failed_line"));
  else if (type !== slot) toast(text(`page_slot_${slots[slot].name}_set`));
}

/**
 * Object.entries gives the slots' keys as strings, so +type turns them into numbers; otherwise
 * neither the comparison with program.type nor the one in toggleSlot would ever match.
 */
export const programMenu = program => [
  { name: "rename", symbol: "pencil", label: text("page_rename"), action: () => rename(program) },
  ...Object.entries(slots).map(([type, { name, symbol }]) =>
    ({ name, symbol, label: text(`page_slot_${name}`), checked: program.type === +type, action: () => toggleSlot(program, +type) })),
  { name: "share", symbol: "share-variant", label: text("page_share"), action: () => share(program) },
  { name: "copy", symbol: "content-copy", label: text("page_copy"), action: () => copy(program) },
  { name: "delete", symbol: "delete", label: text("page_delete"), danger: true, action: () => remove(program) },
];

async function download(received) {
  const url = await askLine({ title: text("page_import_address_title"), yes: text("page_import"), maxLength: 2000 });
  if (!url) return;
  if (!/^https?:\/\//i.test(url)) return tell(text("page_download_failed"), text("page_download_no_address"));
  // The application unescapes this argument a second time.
  const reply = await waitFor(text("page_downloading"), ask("downloadDsp", { url: escape(url) }));
  if (!reply.error) return received(reply);
  // Only a timeout has a text of its own; all other errors share one.
  const reason = reply.error === HostError.downloadTimeout ? "page_download_silent" : "page_download_other";
  await tell(text("page_download_failed"), text(reason));
}

/** @param received gets guid and code type of a program from an address; those from files come by onReceiveDsp */
export const importMenu = received => [
  { name: "file", symbol: "file", label: text("page_import_file"), action: () => send("dspIntoLab") },
  { name: "address", symbol: "link", label: text("page_import_address"), action: () => download(received) },
];
