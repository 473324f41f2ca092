// The lab's one bundle: the programs, the course, and the two guides that open in the system's browser.
import { startInApplication } from "./common/start.js";
import { dress } from "./common/kit.js";
import { showPrograms } from "./list/list.js";
import { showCourse } from "./course/menu.js";
import { showBlockGuide } from "./guides/block-guide.js";
import { showPythonReference } from "./guides/python-reference.js";

const guide = { blocks: showBlockGuide, python: showPythonReference }[document.body.dataset.page];
if (guide) dress().then(guide);
else startInApplication().then(location.hash === "#/guide" ? showCourse : showPrograms);
