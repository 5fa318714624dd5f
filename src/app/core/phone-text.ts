interface Phone {
  ext?: string;
  phone_number?: string;
}

/** "+91 9000000002": a number as somebody in another country needs it, to read and to call. */
export function phoneText(phone?: Phone | null): string {
  const { ext, phone_number } = phone ?? {};
  return phone_number ? [ext && `+${ext.replace('+', '')}`, phone_number].filter(Boolean).join(' ') : '';
}
