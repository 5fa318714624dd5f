/**
 * Read by zone.js as it starts. Taking over each "on…" property of the window and of all kinds of elements costs a cheap
 * phone a tenth of the app's start. A change that such a handler makes isn't drawn by itself: use addEventListener.
 */
const kinds = [Document, Element, HTMLElement, HTMLBodyElement, HTMLFrameSetElement, HTMLMediaElement, SVGElement];
const targets = [window, ...kinds.map(kind => kind.prototype)];
Object.assign(window, {
  __Zone_ignore_on_properties: targets.map(target => ({
    target,
    ignoreProperties: Object.getOwnPropertyNames(target).flatMap(name => (name.startsWith('on') ? name.slice(2) : [])),
  })),
});
