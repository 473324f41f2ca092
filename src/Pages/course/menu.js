// The course's first page: a card for each lesson.
import { defineBlocks } from "../blocks/definitions.js";
import { bar, element, icon, picture, pressable, stepBar } from "../common/elements.js";
import { send } from "../common/host.js";
import { text } from "../common/kit.js";
import { watchLink } from "../common/link.js";
import { showPage } from "../common/navigation.js";
import { robotStatus } from "../common/status.js";
import { Progress } from "./guides.js";
import { LessonPage } from "./lesson.js";
import { lessons } from "./lessons.js";
import "./course.css";

/**
 * Each call builds the page anew. LessonPage gets this function as its way back, with the same
 * progress object, so the marks are worked out again on return. The primary card is the first
 * lesson not in progress; with all of them done, next is undefined and no card is primary.
 */
function showMenu(progress) {
  const all = lessons(), next = all.find(lesson => !progress.has(lesson)), status = robotStatus();
  const goHome = () => send("goHome");
  // It is not set back: the way back from a lesson makes a new menu with its own flag. Without it,
  // a second press would open a second lesson page.
  let isOpening = false;

  function open(lesson) {
    if (isOpening) return;
    isOpening = true;
    status.close();
    new LessonPage(lesson, progress, () => showMenu(progress)).open();
  }

  const card = (lesson, i) => pressable(lesson.name, lesson === next ? "lesson.card.primary" : "lesson.card", () => open(lesson),
    picture(`pictures/${lesson.steps.at(-1).name}.jpg`),
    element(".words", element("small", text("page_lesson_number", { number: i + 1 })), element("h2", lesson.title)),
    element(progress.has(lesson) ? ".round.won" : ".round", icon(progress.has(lesson) ? "star" : "arrow-right")),
    stepBar(lesson.steps.length, step => (progress.has(lesson.steps[step]) ? "done" : "later")));

  showPage(element(".page.wide", bar(goHome, text("page_course_title"), status.node), element(".lessons", ...all.map(card))), goHome);
}

/**
 * The menu waits for the progress, since every card is drawn from it.
 */
export async function showCourse() {
  defineBlocks();
  watchLink();
  showMenu(await Progress.load());
}
