/** The words of a marked-up text. A tag that never ends takes the rest of the text with it. */
export const withoutTags = (text: string | null | undefined): string => (text ?? '').replace(/<\/?[^>]+(>|$)/g, '');
