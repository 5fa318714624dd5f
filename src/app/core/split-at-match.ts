/** Splits a name into the text before, at and after the search match, ignoring case and accents. */
export function splitAtMatch(name: string, search: string): [string, string, string] {
  const plain = (text: string) => [...text].map(letter => letter.normalize('NFD')[0].toLowerCase()).join('');
  const at = search ? plain(name).indexOf(plain(search)) : -1;
  if (at < 0) return [name, '', ''];
  // Hindi vowel signs belong to the letter before them, so the match includes those right after it.
  const [signs] = /^\p{M}*/u.exec(name.slice(at + search.length))!;
  const end = at + search.length + signs.length;
  return [name.slice(0, at), name.slice(at, end), name.slice(end)];
}
