/** Cuts a name before and after the letters searched for, whatever their case and accents. */
export function partAt(name: string, wanted: string): [string, string, string] {
  const plain = (text: string) => [...text].map(letter => letter.normalize('NFD')[0].toLowerCase()).join('');
  const at = wanted ? plain(name).indexOf(plain(wanted)) : -1;
  if (at < 0) return [name, '', ''];
  // Vowel signs belong to the letter before them.
  const [signs] = /^\p{M}*/u.exec(name.slice(at + wanted.length))!;
  const end = at + wanted.length + signs.length;
  return [name.slice(0, at), name.slice(at, end), name.slice(end)];
}
