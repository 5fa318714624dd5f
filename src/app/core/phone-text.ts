interface Phone {
  ext?: string;
  phone_number?: string;
}

/** "+91 9000000002": a phone number with its country code, so that it can be called from any country. */
export function phoneText(phone?: Phone | null): string {
  const { ext, phone_number } = phone ?? {};
  return phone_number ? [ext && `+${ext.replace('+', '')}`, phone_number].filter(Boolean).join(' ') : '';
}
