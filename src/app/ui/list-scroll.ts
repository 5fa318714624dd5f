/** The element that scrolls the list: the content of its page, or a part of a sheet. */
export const scrollElementOf = async (list: Element): Promise<Element | null> =>
  (await list.closest('ion-content')?.getScrollElement?.()) ?? list.closest('.scroller');

/** Scrolls a reloaded list to its start. A user who had scrolled down would otherwise be in the middle of different rows. */
export async function scrollToStart(list: Element): Promise<void> {
  const scroller = await scrollElementOf(list);
  if (!scroller || !list.getClientRects().length) return;
  const above = scroller.getBoundingClientRect().top - list.getBoundingClientRect().top;
  if (above <= 0) return;
  const start = scroller.scrollTop - above;
  // If there is only little above the list, it is shown too.
  scroller.scrollTop = start < scroller.clientHeight / 2 ? 0 : start;
}
