// The link to the robot, which the application reports to one function only.
import { book } from "./host.js";

export const LinkType = { none: 0, hotspot: 1, router: 2 };

export const link = { type: LinkType.none, changed() {} };

/** @returns what ends the reports */
export const watchLink = () => book("bookConnectStatus", "closeConnectionStatus", type => {
  link.type = type;
  link.changed();
});
