import type { Words } from '@app/records/lists';

/** The order that follows from a proposal or a quotation. */
export default {
  'ship-by': ['Ship by', 'भेजने की आखिरी तारीख', 'Bertolak selewatnya'],
  'agreed-arrival': ['Agreed arrival: {date}', 'पहुँचने की तय तारीख: {date}', 'Ketibaan yang dipersetujui: {date}'],
  'ships-after-arrival': [
    'This is after the agreed arrival.',
    'यह पहुँचने की तय तारीख के बाद है।',
    'Ini selepas tarikh ketibaan yang dipersetujui.',
  ],
  'phone-of-buyer': ['Phone number of your business', 'आपकी कंपनी का फ़ोन नंबर', 'Nombor telefon perniagaan anda'],
  'trade-service': ['Trade service', 'ट्रेड सेवा', 'Khidmat dagangan'],
  'no-trade-service': ['None', 'कोई नहीं', 'Tiada'],
  'see-trade-services': ['See what trade services do', 'देखें कि ट्रेड सेवाएँ क्या करती हैं', 'Lihat fungsi khidmat dagangan'],
  'quote-failed': ['The proposal did not load', 'प्रस्ताव लोड नहीं हुआ', 'Cadangan tidak dapat dimuatkan'],
  'order-placed-successfully': ['Order placed', 'ऑर्डर हो गया', 'Pesanan dibuat'],
  'your-buy-order-is-successfully-created': ['Your order is with the seller', 'आपका ऑर्डर विक्रेता के पास है', 'Pesanan anda ada pada penjual'],
  'order-placed-on': ['Placed on', 'ऑर्डर की तारीख', 'Dibuat pada'],
  'take-me-to-order-detail': ['See the order', 'ऑर्डर देखें', 'Lihat pesanan'],
} satisfies Words;
