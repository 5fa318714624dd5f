type Value = string | number | boolean | null | undefined;

/** An outside text as exactly one part of a path: it can't add parts, parameters or a query. */
export const segment = (value: string | number): string => {
  const text = String(value);
  // Addresses resolve dots away even when they are encoded.
  return text === '.' || text === '..' ? '-' : encodeURIComponent(text);
};

/** Absent values are left out, empty texts are sent, a list repeats its key and an empty list sends nothing. */
export function query(values: Record<string, Value | readonly Value[]>): string {
  const parts = Object.entries(values).flatMap(([key, value]) =>
    [value]
      .flat()
      .filter(v => v !== undefined && v !== null)
      .map(v => `${encodeURIComponent(key)}=${encodeURIComponent(String(v))}`),
  );
  return parts.length ? '?' + parts.join('&') : '';
}

/** The name of a business as the last part of its page's path. */
export const slug = (name: string | null | undefined): string => (name ?? '').replace(/\s/g, '-').toLowerCase();
