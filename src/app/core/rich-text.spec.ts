import { TestBed } from '@angular/core/testing';
import { TextComponent } from '@app/ui/text.component';
import { sanitiseRichText, plainTextOf } from './rich-text';

const COVER = '<div class="cover" style="position:fixed"><a class="btn" href="https://elsewhere.test">Sign in again</a></div>';

it.each([
  ['<p class="ql-align-center" style="color:red">Dry, <b>clean</b></p>', '<p>Dry, <b>clean</b></p>', 'Dry, clean\n'],
  [COVER, 'Sign in again', 'Sign in again'],
  ['<img src="https://elsewhere.test/seen.png" alt="x">Fresh<video src="x" autoplay>', 'Fresh', 'Fresh'],
  ['a<b and c>d', 'a&lt;b and c&gt;d', 'a<b and c>d'],
  ['<p>Moisture &lt; 5 %</p><p>Salt &amp; more</p>', '<p>Moisture &lt; 5 %</p><p>Salt &amp; more</p>', 'Moisture < 5 %\nSalt & more\n'],
])('sanitises %s to %s and converts it to the plain text %s', (written, marked, words) => {
  expect(sanitiseRichText(written)).toBe(marked);
  expect(plainTextOf(written)).toBe(words);
});

it('shows a user’s text without classes, pictures and links, and a text of the platform with its links', () => {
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
