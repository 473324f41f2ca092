import { element, icon } from "./elements.js";

/** The numbers are the application's. */
export const ToastType = { success: 0, warning: 1, error: 2, normal: 3 };

const looks = [["good", "check-circle"], ["warning", "alert"], ["bad", "alert-circle"]];
const milliseconds = 3400;

let shown;

/** A new message takes the place of the one before. */
export function toast(content, type = ToastType.success) {
  const [look = "plain", symbol] = looks[type] ?? [];
  const made = element(`.toast.${look}`, symbol && icon(symbol), element("span", content));
  made.role = "status";
  shown?.remove();
  document.body.append((shown = made));
  setTimeout(() => made.remove(), milliseconds);
}
