import { element } from "../common/elements.js";
import "./guides.css";

/** A long page to read in the system's browser. */
export function showGuide(title, introduction, sections) {
  document.title = `${title} · Wheelhouse`;
  document.documentElement.classList.add("guide");
  document.body.append(element("main", element("h1", title), element("p", introduction), ...sections));
}
