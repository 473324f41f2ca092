// The story: six pictures of the robot in its hall. It sends the application nothing; the way back is in the band above it.
import { button, element, picture, stepBar } from "../common/elements.js";
import { ignore } from "../common/host.js";
import { dress, text } from "../common/kit.js";
import { showPage } from "../common/navigation.js";
import "./story.css";

const count = 6;

function show() {
  const pictures = Array.from({ length: count }, (_, i) => picture(`story-${i + 1}.jpg`));
  const words = element(".words");
  const previous = button("previous", "quiet", text("account_back_btn"), () => turnTo(index - 1));
  // After the last picture, (5 + 1) % 6 leads back to 0, so the same button starts the story
  // again.
  const next = button("next", "primary", "", () => turnTo((index + 1) % count));
  // Undefined until turnTo(0) runs below. The buttons read it at each click, so they turn from the
  // picture shown at that time.
  let index;

  function turnTo(wanted) {
    index = wanted;
    pictures.forEach((shown, i) => shown.classList.toggle("shown", i === index));
    words.replaceChildren(stepBar(count, i => (i < index ? "done" : i === index ? "now" : "later")),
      element("h1", text(`page_story_${index + 1}_title`)), element("p", text(`page_story_${index + 1}`)));
    previous.disabled = index === 0;
    next.textContent = text(index === count - 1 ? "page_story_again" : "account_next_btn");
  }

  // Must come before showPage: it marks the first picture as shown, fills the words and gives the
  // next button its label, which is empty until then.
  turnTo(0);
  showPage(element(".page.story", ...pictures, element("footer", words, previous, next)), ignore);
}

addEventListener("contextmenu", event => event.preventDefault());
dress().then(show);
