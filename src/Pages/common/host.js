// Messages to the application, and the functions that it calls in the page.

/** The application evaluates scripts such as jsbridge.toast(…). A page that has no use for one of them ignores it. */
export const bridge = (globalThis.jsbridge = {});
for (const name of ["glowBlock", "resetStepUi", "routerGo", "pythonCodeResult", "toast", "printMessage", "onReceiveDsp",
  "enterProgramList", "toastFailedInput", "loadWorkspace", "loadFeedBack", "saveNow"]) bridge[name] = ignore;

export function ignore() {}

/** The oldest application that can open what these pages save. */
export const appMinVersion = "1.0.0";

export const Sound = { click: 1, prompt: 2, toast: 3, blockClick: 4, blockDelete: 5, firstNote: 100 };
export const HostError = { downloadTimeout: 4 };

/** Half a character, as pasting can leave it, would make the encoder throw. */
export const escape = value => encodeURIComponent(`${value}`.toWellFormed());

export function send(path, values = {}) {
  const query = Object.entries(values).map(([key, value]) => `${key}=${escape(value)}`).join("&");
  globalThis.sendToHost?.(`control://${path}${query && "?"}${query}`);
}

let questions = 0;

/** Sends a message and waits for its reply: its values, with `error` as a number that is 0 on success. */
export function ask(path, values = {}) {
  const name = `reply${++questions}`;
  return new Promise(resolve => {
    bridge[name] = reply => {
      delete bridge[name];
      resolve(reply.error ? { ...reply.data, error: reply.error.code } : { ...reply, error: 0 });
    };
    send(path, { ...values, cb_id: name });
  });
}

/** Sends a message that is answered only when it fails. Replies come in order, so that of a later message says that it worked. */
export const succeeds = (path, values) => Promise.race([ask(path, values).then(() => false), ask("getLang").then(() => true)]);

/** Has the application push a value to the listener until the function that is returned is called. */
export function book(bookPath, closePath, listener) {
  bridge[bookPath] = listener;
  send(bookPath, { evt: bookPath });
  return () => {
    bridge[bookPath] = ignore;
    send(closePath);
  };
}

export const play = id => send("playAudio", { id });
