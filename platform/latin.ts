const CONSONANTS =
  'क k ख kh ग g घ gh ङ n च ch छ chh ज j झ jh ञ n ट t ठ th ड d ढ dh ण n त t थ th द d ध dh न n प p फ ph ब b भ bh म m य y र r ल l ळ l व v श sh ष sh स s ह h क़ q ख़ kh ग़ g ज़ z ड़ r ढ़ rh फ़ f';
const VOWELS = 'अ a आ aa इ i ई ee उ u ऊ oo ऋ ri ए e ऐ ai ओ o औ au ऑ o ऍ e';
const MARKS = 'ा a ि i ी i ु u ू u ृ ri े e ै ai ो o ौ au ॉ o ॅ e';
const pairs = (text: string) =>
  new Map(
    text
      .normalize('NFC')
      .match(/\S+ \S+/g)!
      .map(pair => pair.split(' ') as [string, string]),
  );
const [consonants, vowels, marks] = [CONSONANTS, VOWELS, MARKS].map(pairs);

/** A Hindi word in Latin letters, as on a sign in India: हल्दी is "haldi". Other letters stay. */
function word(text: string): string {
  let latin = '';
  const letters = [...text.normalize('NFC').matchAll(/\p{L}़?|./gsu)].map(([letter]) => letter);
  letters.forEach((letter, i) => {
    const next = letters[i + 1];
    const consonant = consonants.get(letter.normalize('NFC')) ?? consonants.get(letter[0]);
    if (consonant) {
      const isFollowed = next !== undefined && (marks.has(next) || next === '्');
      // The "a" that every consonant has is silent at the end of a word.
      latin += consonant + (isFollowed || next === undefined ? '' : 'a');
    } else if (/[०-९]/.test(letter)) latin += letter.charCodeAt(0) - 0x966;
    else latin += vowels.get(letter) ?? marks.get(letter) ?? { 'ं': 'n', 'ँ': 'n', 'ः': 'h', '्': '', '।': '.' }[letter] ?? letter;
  });
  return latin;
}

/** For documents whose letters are Latin: a bank elsewhere can read them, too. */
export const inLatin = (text: string): string =>
  text.replace(/[\u0900-\u097f]+/g, hindi => word(hindi).replace(/^[a-z]/, first => first.toUpperCase()));
