import type { Words } from '../words';

/** Modules in frames, consent to trade documents, and deliveries. */
export default {
  news: ['News', 'समाचार', 'Berita'],
  'partner-page': ['Page of a partner', 'साझेदार का पेज', 'Halaman rakan'],
  'nothing-to-open': ['This page is no longer here', 'यह पेज अब यहाँ नहीं है', 'Halaman ini tiada lagi'],
  'nothing-to-open-text': [
    'Open it again from where you found it.',
    'जहाँ आपको यह मिला था वहीं से इसे फिर से खोलें।',
    'Buka semula dari tempat anda menemuinya.',
  ],
  'to-the-home': ['Go to the home', 'होम पर जाएँ', 'Ke laman utama'],
  'Downloaded successfully': ['Downloaded successfully', 'डाउनलोड हो गया', 'Telah dimuat turun'],
  'Failed to save file': ['Failed to save file', 'फ़ाइल सहेजी नहीं जा सकी', 'Fail tidak dapat disimpan'],

  'read-and-agree': ['Read and agree', 'पढ़ें और सहमति दें', 'Baca dan setuju'],
  'waiting-for-your-consent': ['Waiting for your consent', 'आपकी सहमति का इंतज़ार है', 'Menunggu persetujuan anda'],
  'give-consent': ['Give consent', 'सहमति दें', 'Beri persetujuan'],
  'order-changed': ['Changes to an order', 'ऑर्डर में बदलाव', 'Perubahan pada pesanan'],
  'order-with-number': ['Order {number}', 'ऑर्डर {number}', 'Pesanan {number}'],
  'debit-notes': ['Debit notes on invoices', 'इनवॉइस पर डेबिट नोट', 'Nota debit pada invois'],
  'no-debit-notes': ['No debit notes', 'कोई डेबिट नोट नहीं', 'Tiada nota debit'],
  'no-debit-notes-text': [
    'What a seller adds to an invoice appears here, and counts once you agree.',
    'विक्रेता इनवॉइस में जो जोड़ता है वह यहाँ दिखता है, और आपकी सहमति के बाद ही मान्य होता है।',
    'Tambahan penjual pada invois muncul di sini, dan sah selepas anda bersetuju.',
  ],

  'delivery-note': ['Delivery note', 'डिलीवरी नोट', 'Nota penghantaran'],
  'delivery-notes': ['Delivery notes', 'डिलीवरी नोट', 'Nota penghantaran'],
  'deliveries-to-confirm': ['Deliveries to confirm', 'पुष्टि के लिए डिलीवरी', 'Penghantaran untuk disahkan'],
  'no-deliveries': ['No deliveries to confirm', 'पुष्टि के लिए कोई डिलीवरी नहीं', 'Tiada penghantaran untuk disahkan'],
  'no-deliveries-text': [
    'When goods that you have bought arrive, you confirm it here.',
    'जब आपका खरीदा माल पहुँचता है, तो आप यहाँ उसकी पुष्टि करते हैं।',
    'Apabila barang yang anda beli tiba, anda mengesahkannya di sini.',
  ],
  'what-was-delivered': ['Goods', 'माल', 'Barang'],
  'delivered-by': ['Seller', 'विक्रेता', 'Penjual'],
  'delivery-order': ['Order', 'ऑर्डर', 'Pesanan'],
  'delivered-on': ['Delivered on', 'डिलीवरी की तारीख', 'Dihantar pada'],
  'confirm-delivery': ['Confirm delivery', 'डिलीवरी की पुष्टि करें', 'Sahkan penghantaran'],
  'confirm-delivery-text': [
    'We send you a code. Type it once you have the goods.',
    'हम आपको एक कोड भेजते हैं। माल मिलने पर उसे डालें।',
    'Kami menghantar kod kepada anda. Taipkan selepas anda menerima barang.',
  ],
  'to-accept-your-order': [
    'To confirm the delivery, type the code that was sent to the phone of',
    'डिलीवरी की पुष्टि के लिए वह कोड डालें जो इनके फ़ोन पर भेजा गया:',
    'Untuk mengesahkan penghantaran, taip kod yang dihantar ke telefon',
  ],
  resend: ['Send a new code', 'नया कोड भेजें', 'Hantar kod baharu'],
  'Download Successfully': ['Download Successfully', 'डाउनलोड हो गया', 'Telah dimuat turun'],
  'Download Failed': ['Download Failed', 'डाउनलोड नहीं हो सका', 'Muat turun gagal'],
  'OTP Sent Successfully': ['OTP Sent Successfully', 'कोड भेजा गया', 'Kod telah dihantar'],
  'Otp sent successfully': ['Otp sent successfully', 'कोड भेजा गया', 'Kod telah dihantar'],
  'OTP Submitted successfully': ['OTP Submitted successfully', 'डिलीवरी की पुष्टि हो गई', 'Penghantaran telah disahkan'],
} satisfies Words;
