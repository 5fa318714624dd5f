/** Cuts a name before and after the letters searched for, whatever their case and accents. */
export function partAt(name: string, wanted: string): [string, string, string] {
  const plain = (text: string) => [...text].map(letter => letter.normalize('NFD')[0].toLowerCase()).join('');
  const at = wanted ? plain(name).indexOf(plain(wanted)) : -1;
  if (at < 0) return [name, '', ''];
  return [name.slice(0, at), name.slice(at, at + wanted.length), name.slice(at + wanted.length)];
}
