import type { Words } from '@app/records/lists';

/** Search, and the small dialogs before and after it: names, roles, used-up allowances. */
export default {
  'search-placeholder': ['Goods or business', 'माल या कंपनी', 'Barang atau perniagaan'],
  'search-hint': [
    'Type the name of goods or of a business. You see who trades in them, what is on offer and what is wanted.',
    'माल या कंपनी का नाम लिखें। आप देखेंगे कि कौन उसका व्यापार करता है, क्या बिक रहा है और किसकी माँग है।',
    'Taip nama barangan atau perniagaan. Anda lihat siapa yang berdagang, apa yang ditawarkan dan apa yang dicari.',
  ],
  'all-results-for': ['All results for “{text}”', '“{text}” के सभी नतीजे', 'Semua hasil untuk “{text}”'],
  'search-failed': ['The search did not get through', 'खोज पूरी नहीं हुई', 'Carian tidak berjaya'],
  'nothing-found-for': ['Nothing found for “{text}”', '“{text}” के लिए कुछ नहीं मिला', 'Tiada hasil untuk “{text}”'],
  'nothing-found-text': [
    'Every word counts: try fewer words, or another name for the goods.',
    'हर शब्द गिना जाता है: कम शब्द लिखें, या माल का दूसरा नाम आज़माएँ।',
    'Setiap perkataan dikira: cuba kurangkan perkataan, atau nama lain barangan itu.',
  ],
  'change-the-search': ['Change the search', 'खोज बदलें', 'Ubah carian'],
  'your-business': ['Your business', 'आपकी कंपनी', 'Perniagaan anda'],
  'contact-details': ['Contact details', 'संपर्क की जानकारी', 'Butiran hubungan'],
  'Request Sent': ['Request Sent', 'अनुरोध भेजा गया', 'Permintaan dihantar'],

  'importer-or-exporter-text': [
    'We show you requirements and products that fit.',
    'हम आपको वही ज़रूरतें और उत्पाद दिखाएँगे जो आपके काम के हैं।',
    'Kami tunjukkan keperluan dan produk yang sesuai.',
  ],
  'Kindly select importer or exporter': [
    'Kindly select importer or exporter',
    'कृपया आयातक या निर्यातक चुनें',
    'Sila pilih pengimport atau pengeksport',
  ],
  'buy-or-sell': ['Buy or sell', 'खरीदें या बेचें', 'Beli atau jual'],
  'buy-or-sell-text': [
    'Both begin on the home: post what you need or what you offer.',
    'दोनों होम से शुरू होते हैं: बताएँ कि आपको क्या चाहिए या आप क्या बेचते हैं।',
    'Kedua-duanya bermula di laman utama: siarkan keperluan atau tawaran anda.',
  ],
  'go-to-home': ['Go to home', 'होम पर जाएँ', 'Ke laman utama'],

  'limit-reached': ['Nothing left for now', 'अभी कुछ बाकी नहीं', 'Tiada baki buat masa ini'],
  'limit-reached-text': [
    'You have used up what your tier allows for this.',
    'आपके टियर में इसकी जितनी अनुमति है, वह पूरी हो गई है।',
    'Anda telah menggunakan semua yang dibenarkan oleh peringkat anda.',
  ],
  'limit-fills-up-in': ['It fills up again in', 'यह फिर से भर जाएगा:', 'Ia diisi semula dalam'],
  '{count} day': ['{count} day', '{count} दिन', '{count} hari'],
  '{count} days': ['{count} days', '{count} दिन', '{count} hari'],
} satisfies Words;
