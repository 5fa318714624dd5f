type Name = readonly { description: string }[] | undefined;

/** First and last name, as far as they are known. */
export const personName = (person?: { first_name?: Name; last_name?: Name }): string =>
  [person?.first_name, person?.last_name].flatMap(name => name?.[0]?.description ?? []).join(' ');
