/** What a list scrolls in: the content of its page, or a part of a sheet. */
export const scrollerOf = async (list: Element): Promise<Element | null> =>
  (await list.closest('ion-content')?.getScrollElement?.()) ?? list.closest('.scroller');

/** A list that begins anew does so at its start: whoever stood further down would be in the middle of other rows. */
export async function showStart(list: Element): Promise<void> {
  const scroller = await scrollerOf(list);
  if (!scroller || !list.getClientRects().length) return;
  const above = scroller.getBoundingClientRect().top - list.getBoundingClientRect().top;
  if (above <= 0) return;
  const start = scroller.scrollTop - above;
  // What little stands before it shows, too.
  scroller.scrollTop = start < scroller.clientHeight / 2 ? 0 : start;
}
