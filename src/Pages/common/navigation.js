// One page at a time, with prompts above it. Escape goes one step back, and the arrows move between the controls.

/** The page first, the topmost prompt last. */
const layers = [];

/** Whether keys or a gamepad were used last, so that a new layer needs a focus to start from. */
let usesKeys = false;

/**
 * @param back what Escape does
 * @param ownsEscape whether something inside the page, such as an open list, takes Escape just now
 */
export function showPage(node, back, ownsEscape) {
  for (const layer of layers.splice(0)) layer.node.remove();
  openLayer(node, back, ownsEscape);
}

/** @returns what closes it */
export function openLayer(node, back, ownsEscape) {
  const below = layers.at(-1), focused = document.activeElement, layer = { node, back, ownsEscape };
  if (below) below.node.inert = true;
  layers.push(layer);
  document.body.append(node);
  if (usesKeys) focusFirst();
  return () => {
    if (!layers.includes(layer)) return;
    layers.splice(layers.indexOf(layer), 1);
    node.remove();
    layers.at(-1).node.inert = false;
    focused?.focus({ preventScroll: true });
  };
}

const controls = () => [...layers.at(-1).node.querySelectorAll("button:enabled, input, textarea, .cm-content")]
  .filter(control => control.checkVisibility());

function focusFirst() {
  const all = controls();
  (all.find(control => control.matches(".primary")) ?? all[0])?.focus();
}

const directions = { ArrowLeft: [-1, 0], ArrowRight: [1, 0], ArrowUp: [0, -1], ArrowDown: [0, 1] };

/** The nearest control in a direction; lying aside counts more than lying far. */
function neighbour(from, [dx, dy]) {
  const a = from.getBoundingClientRect();
  const cost = control => {
    const b = control.getBoundingClientRect();
    const ahead = dx > 0 ? b.left - a.right : dx < 0 ? a.left - b.right : dy > 0 ? b.top - a.bottom : a.top - b.bottom;
    const aside = dx ? Math.max(0, b.top - a.bottom, a.top - b.bottom) : Math.max(0, b.left - a.right, a.left - b.right);
    return ahead < -1 ? Infinity : ahead + aside * (dx ? 4 : 0.05);
  };
  return controls().filter(control => cost(control) < Infinity).sort((one, other) => cost(one) - cost(other))[0];
}

/** Fields leave the arrows that would move nothing in them, so that a gamepad gets out again. */
function keepsArrow(focused, [dx, dy]) {
  if (focused.matches("input")) return dx !== 0;
  if (focused.matches("textarea")) return dx !== 0 || focused.selectionEnd !== (dy < 0 ? 0 : focused.value.length);
  return !focused.matches("button, body");
}

addEventListener("pointerdown", () => (usesKeys = false), true);

let lastClicked = null;

// Many double-click on everything. The second click is not meant for what the first one has brought up.
addEventListener("click", event => {
  const clicked = event.target.closest?.("button");
  if (event.detail > 1 && clicked !== lastClicked) event.stopPropagation();
  else lastClicked = clicked;
}, true);

addEventListener("keydown", event => {
  const top = layers.at(-1), focused = document.activeElement, direction = directions[event.key];
  usesKeys = true;
  if (!top || event.isComposing) return;
  if (event.key === "Escape" && !top.ownsEscape?.()) {
    top.back();
  } else if (direction && !keepsArrow(focused, direction)) {
    if (focused === document.body) focusFirst();
    else neighbour(focused, direction)?.focus();
  } else if (event.key === "Enter" && focused === document.body) {
    focusFirst();
    if (layers.length > 1) document.activeElement.click(); // a question is answered at once, a page first shows where the keys are
  } else return;
  event.preventDefault();
  event.stopPropagation();
}, true);
