interface HistoryEntry {
  key: string;
  index: number;
  url: string | null;
  /** The entry belongs to this page load: going there doesn't reload the app. */
  sameDocument: boolean;
}
interface NavigationApi extends EventTarget {
  currentEntry: HistoryEntry;
  entries(): HistoryEntry[];
}

/** The browser's Navigation API, which lists the history entries. Undefined in older browsers. */
export const navigationApi = (): NavigationApi | undefined => (window as { navigation?: NavigationApi }).navigation;
