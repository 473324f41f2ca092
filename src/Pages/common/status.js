// The robot's status in a page's bar: link, signal and batteries, or the offer to connect.
import { element, icon, pressable } from "./elements.js";
import { ask, book, send } from "./host.js";
import { text } from "./kit.js";
import { link, LinkType } from "./link.js";
import { menu } from "./prompts.js";
import "./status.css";

const lowPercent = 20, bestLevel = 5;

function battery(percent) {
  const charge = element("i");
  charge.style.width = `${percent}%`;
  return element(percent < lowPercent ? ".battery.low" : ".battery", charge);
}

function signal(level) {
  // Rounding up lights at least one bar for a level above 0, and levels over 5 count as 5. Level 3
  // gives ceil(3 / 5 * 3) = 2 of 3 bars over a router, and ceil(3 / 5 * 4) = 3 of 4 otherwise.
  const bars = link.type === LinkType.router ? 3 : 4, lit = Math.ceil(Math.min(level / bestLevel, 1) * bars);
  return element(".signal", ...Array.from({ length: bars }, (_, i) => element(i < lit ? "i.lit" : "i")));
}

async function showDetails(pill) {
  const { firmwareVersion } = await ask("getDeviceFirmwareVersion");
  const way = text(link.type === LinkType.router ? "setting_connectguide_router_btn" : "setting_connectguide_pc_btn");
  const rows = [{ name: "link", symbol: "wifi", label: way, action: () => send("connectCar") }];
  const label = text("page_firmware", { version: firmwareVersion });
  // An empty version adds no row. The row has no action, so choosing it merely closes the menu.
  if (firmwareVersion) rows.push({ name: "firmware", symbol: "information-outline", label });
  await menu(pill, rows);
}

/** @returns its node, and what ends the reports that feed it */
export function robotStatus() {
  // A battery stays at -1 until its first report, and draw() leaves out what is below 0.
  const values = { level: 0, robot: -1, gamepad: -1 };
  const node = pressable("status", "status", () => (link.type ? showDetails(node) : send("connectCar")));

  function draw() {
    if (!link.type) return node.replaceChildren(icon("wifi"), text("setting_connect_toconnect_desc"));
    node.replaceChildren(signal(values.level));
    if (values.robot >= 0) node.append(element("span.percent", `${values.robot}%`), battery(values.robot));
    if (values.gamepad >= 0) node.append(icon("gamepad-variant"), battery(values.gamepad));
  }

  // A value that arrives without a link is still kept, and shows at the first draw() with one.
  const keep = name => value => {
    values[name] = value;
    draw();
  };
  const bookings = [
    book("bookWifiSignal", "closeWifiSignal", keep("level")),
    book("bookBattery", "closeBattery", keep("robot")),
    book("bookGamepad", "closeGamepad", keep("gamepad")),
  ];
  // link.changed holds a single function, so this replaces the one set before.
  link.changed = draw;
  draw();
  return { node, close: () => bookings.forEach(close => close()) };
}
