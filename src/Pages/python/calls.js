// The robot's calls as Python writes them.
import { kit, text } from "../common/kit.js";

export const literal = value => (typeof value === "boolean" ? (value ? "True" : "False") : JSON.stringify(value));

export const callNamed = name => kit.calls.find(call => call.name === name);

export const describe = call => text(`program_call_${call.name}`);

/** Such as "(metres, speed=0.5)". */
export const signature = call =>
  `(${call.parameters.map(({ name, default: usual }) => (usual === null ? name : `${name}=${literal(usual)}`)).join(", ")})`;
