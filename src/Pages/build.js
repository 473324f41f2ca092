// Makes the pages as users get them: node build.js FOLDER. The application's build calls it when a source has changed.
import { cpSync, readFileSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { build } from "esbuild";

const folder = process.argv[2];
const lab = `${folder}/visual_programming`;

rmSync(folder, { recursive: true, force: true });
cpSync("static", folder, { recursive: true });
cpSync("node_modules/blockly/media", `${lab}/media`, { recursive: true, filter: file => !file.endsWith(".mp3") });

const { metafile } = await build({
  entryPoints: {
    "visual_programming/workbench": "workbench.js",
    "visual_programming/lead": "feedback/feedback.js",
    "Drama/story": "story/story.js",
  },
  outdir: folder,
  bundle: true,
  format: "iife", // browsers load no modules from files
  minify: true,
  charset: "utf8",
  metafile: true,
  logLevel: "warning",
});

const packages = new Set(Object.keys(metafile.inputs).flatMap(file => file.match(/^node_modules\/(@[^/]+\/)?[^/]+/)?.[0] ?? []));
const licences = [...packages].sort().map(path => {
  const file = readdirSync(path).find(name => /^licen[cs]e/i.test(name));
  return `${path.replace("node_modules/", "")}\n\n${readFileSync(`${path}/${file}`, "utf8")}`;
});
writeFileSync(`${lab}/licences.txt`, licences.join(`\n${"-".repeat(80)}\n\n`));
