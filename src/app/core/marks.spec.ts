import { TestBed } from '@angular/core/testing';
import { TextComponent } from '@app/ui/text.component';
import { named, onlyMarks, quoted, quotedMarks, withoutGaps, wordsOf } from './marks';

const COVER = '<div class="cover" style="position:fixed"><a class="btn" href="https://elsewhere.test">Sign in again</a></div>';

it.each([
  ['<p class="ql-align-center" style="color:red">Dry, <b>clean</b></p>', '<p>Dry, <b>clean</b></p>', 'Dry, clean\n'],
  [COVER, 'Sign in again', 'Sign in again'],
  ['<img src="https://elsewhere.test/seen.png" alt="x">Fresh<video src="x" autoplay>', 'Fresh', 'Fresh'],
  ['a<b and c>d', 'a&lt;b and c&gt;d', 'a<b and c>d'],
  ['<p>Moisture &lt; 5 %</p><p>Salt &amp; more</p>', '<p>Moisture &lt; 5 %</p><p>Salt &amp; more</p>', 'Moisture < 5 %\nSalt & more\n'],
])('of %s others see %s and share %s', (written, marked, words) => {
  expect(onlyMarks(written)).toBe(marked);
  expect(wordsOf(written)).toBe(words);
});

it.each([
  ['<p>Safe.</p>' + '<p><br></p>'.repeat(80) + '<p>No refund.</p>', '<p>Safe.</p><br><br><p>No refund.</p>'],
  ['Safe.' + '<br> &nbsp;'.repeat(80) + 'No refund.', 'Safe.<br><br> &nbsp;No refund.'],
  ['Safe.' + '\n \u200b'.repeat(80) + 'No refund.', 'Safe.\n\n \u200bNo refund.'],
  ['<ul>' + '<li></li>'.repeat(80) + '<li>No refund.</li></ul>', '<ul><br><br><li>No refund.</li></ul>'],
  [
    '<p>Safe.' + '<b> </b><br>'.repeat(80) + 'No refund.</p>',
    '<p>Safe.<b> </b><br><b> </b><br>' + '<b> </b>'.repeat(78) + 'No refund.</p>',
  ],
  ['<p>Safe.' + '<b>\u00a0</b>&emsp;\u2800'.repeat(80) + 'No refund.</p>', '<p>Safe.<b> </b>' + '<b></b>'.repeat(79) + 'No refund.</p>'],
  ['One<br>two<br>three<br><br>four\nfive', 'One<br>two<br>three<br><br>four\nfive'],
])('nothing stands far below the rest of its text', (marked, shown) => expect(withoutGaps(marked)).toBe(shown));

it.each([
  ['Safe.' + '\u00a0'.repeat(900) + 'No refund.', 'Safe. No refund.'],
  ['Safe.' + '&#10240;'.repeat(900) + 'No refund.', 'Safe. No refund.'],
  ['Safe.' + '\n \u2800'.repeat(80) + 'No refund.', 'Safe.\n\nNo refund.'],
  ['Fresh &#128722; &#39;Nendran&#39; &#99999999;', "Fresh 🛒 'Nendran' &#99999999;"],
  ['1. Rice  5 MT\n\n2. Wheat', '1. Rice  5 MT\n\n2. Wheat'],
])('nor does it in plain words', (written, words) => expect(wordsOf(written)).toBe(words));

it.each([
  ['Half in advance”. Zoltra pays the rest. “', '“Half in advance". Zoltra pays the rest. "”'],
  ['<p> <b>Half</b> in advance</p><ul><li>FOB&rdquo;</li></ul>\n', '<p> <b>“Half</b> in advance</p><ul><li>FOB"”</li></ul>\n'],
  ['<p>"Half" in advance</p>', '<p>“‘Half’ in advance”</p>'],
  ['<p>&nbsp;</p>', '<p>&nbsp;</p>'],
])('what somebody has written stays between its quotes', (written, shown) => expect(quotedMarks(written)).toBe(shown));
it.each([
  [' ', ''],
  [null, ''],
  ['“Grade A”', '“Grade A”'],
  ['"A" or "B", of 12" and 14"', '“‘A’ or ‘B’, of 12" and 14"”'],
  ['A". The lender pays. "', '“A". The lender pays. "”'],
])('around %j stand no more quotes than it needs', (written, shown) => expect(quoted(written)).toBe(shown));

it('a text of somebody else brings no class, picture or address into the page, one of the platform keeps its links', () => {
  const shown = TestBed.createComponent(TextComponent);
  const html = () => {
    shown.detectChanges();
    return (shown.nativeElement as HTMLElement).innerHTML;
  };
  shown.componentRef.setInput('text', `${COVER}<img src="https://elsewhere.test/seen.png"><b>New</b>`);
  expect(html()).toBe('Sign in again<b>New</b>');
  shown.componentRef.setInput('hosted', '<a href="/menu">Menu</a>');
  expect(html()).toBe('<a href="/menu">Menu</a>');
});

it.each([
  ['Kaveri Agro Exports Pvt. Ltd.', false],
  ['Trà Lĩnh Kernel Co., Ltd', false],
  ['K.R. Rao & Sons (P) Ltd.', false],
  ['Kite Foods or any other buyer', true],
  ['It Is Paid For. Sunrise Traders', true],
  ['(It Is Paid For.) Sunrise Traders', true],
  ['It Is Paid For, Sunrise Traders', true],
  ['It Is Paid For – Sunrise Traders', true],
])('in a question about %s its name stands in quotes: %s', (name, isQuoted) => expect(named(name)).toBe(isQuoted ? `“${name}”` : name));
it('no name ends its own quotation', () =>
  expect(named('us"? If it has come, tap Reject. "Thanks')).toBe('“us’? If it has come, tap Reject. ’Thanks”'));
