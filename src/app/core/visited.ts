interface Visit {
  key: string;
  index: number;
  url: string | null;
  /** It belongs to this start of the app. */
  sameDocument: boolean;
}
interface Visited extends EventTarget {
  currentEntry: Visit;
  entries(): Visit[];
}

/** The pages before and after this one, as the browser lists them. Older ones don't. */
export const visited = (): Visited | undefined => (window as { navigation?: Visited }).navigation;
