import { Component, computed, input, linkedSignal } from '@angular/core';

/** The drawings of goods, with the words that lead to them in the name or category of a product. The first match is used. */
const GOODS: [string, RegExp][] = [
  ['cumin', /\bcumin|jeera|fennel|caraway|\bseeds?\b|\bjintan|जीरा|सौंफ/i],
  ['pepper', /काली मिर्च/],
  ['chilli', /chill?i|paprika|\bcili\b|मिर्च/i],
  ['pepper', /pepper|coffee|\blada\b|\bkopi\b|कॉफ़ी/i],
  ['turmeric', /turmeric|ginger|saffron|kunyit|\bhalia\b|हल्दी|अदरक/i],
  ['tea', /\bteas?\b|\bteh\b|चाय/i],
  ['pulses', /pulses?\b|lentil|chickpea|\b(peas?|beans?|gram|dal)\b/i],
  ['spices', /spice|masala|clove|cardamom|nutmeg|cinnamon|anise|rempah|pelaga|\bpala\b|cengkih|मसाल|इलायची/i],
  ['rice', /\brice\b|paddy|wheat|grain|cereal|flour|sugar|\bsalt\b|\bberas\b|gandum|\bgula\b|चावल|गेहूँ/i],
  ['cashew', /cashew|almond|nuts?\b|raisin|\bdates?\b|dry fruit|gajus|काजू|बादाम/i],
  ['onion', /onion|garlic|potato|vegetable|bawang|sayur|प्याज़/i],
  ['fruit', /fruit|mango|orange|lemon|banana|grape|pomegranate/i],
  ['cotton', /cotton|yarn|textile|fabric|garment|apparel|\bwool\b|\bsilk\b/i],
  ['oil', /\boils?\b|chemical|fuel|petrol|ghee|minyak|तेल/i],
  ['steel', /steel|\biron\b|metal|alumini?um|copper|\bpipes?\b|machine/i],
];

/** A number from 0 to 9972, always the same for the same text. */
function hashOf(text: string): number {
  let hash = 7;
  for (const letter of text) hash = (hash * 31 + letter.charCodeAt(0)) % 9973;
  return hash;
}

/** The picture of a business, a person or goods, or a placeholder if there is none or it doesn't load. */
@Component({
  selector: 'app-tile',
  host: { '[class]': '"tile " + size() + " " + kind() + " " + tint()', 'aria-hidden': 'true' },
  template: `
    @if (picture() && !hasFailed()) {
      <img [src]="picture()" alt="" loading="lazy" decoding="async" (error)="hasFailed.set(true)" />
    } @else if (kind() === 'goods') {
      <img [src]="goodsPicture()" alt="" loading="lazy" decoding="async" />
    } @else {
      {{ letters() }}
    }
  `,
})
export class TileComponent {
  readonly kind = input<'business' | 'person' | 'goods'>('business');
  readonly name = input<string | null>();
  readonly picture = input<string | null>();
  /** The category of goods, used to find a drawing if the name matches none. */
  readonly category = input<string | null>();
  readonly size = input<'s' | 'm' | 'l'>('m');

  readonly hasFailed = linkedSignal({ source: this.picture, computation: () => false });
  /** The first letters of the first two words: "KA" for "Kaveri Agro Exports". */
  readonly letters = computed(() => {
    const words = (this.name() ?? '').split(/\s+/);
    const initials = words.flatMap(word => /[\p{L}\p{N}]/u.exec(word)?.[0] ?? []);
    return initials.slice(0, 2).join('').toUpperCase();
  });
  /** One of the six colours "t1" to "t6". It comes from the name, so it never changes. */
  readonly tint = computed(() => (this.kind() === 'goods' ? '' : `t${1 + (hashOf(this.name() ?? '') % 6)}`));
  readonly goodsPicture = computed(() => {
    const drawingFor = (text?: string | null) => text && GOODS.find(([, words]) => words.test(text))?.[0];
    return `assets/goods/${drawingFor(this.name()) || drawingFor(this.category()) || 'general'}.svg`;
  });
}
