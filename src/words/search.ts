import type { Words } from '@app/records/lists';

/** Search, and the small dialogs before and after it: names, roles, used-up allowances. */
export default {
  'search-placeholder': ['Goods or business', 'माल या कंपनी', 'Barang atau perniagaan'],
  'search-hint': ['Type the name of goods or of a business.', 'माल या कंपनी का नाम लिखें।', 'Taip nama barang atau perniagaan.'],
  'all-results-for': ['All results for “{text}”', '“{text}” के सभी नतीजे', 'Semua hasil untuk “{text}”'],
  'search-failed': ['The search did not work', 'खोज पूरी नहीं हुई', 'Carian tidak berjaya'],
  'nothing-found-for': ['Nothing found for “{text}”', '“{text}” के लिए कुछ नहीं मिला', 'Tiada hasil untuk “{text}”'],
  'nothing-found-text': [
    'Try fewer words, or another name for the goods.',
    'कम शब्द लिखें, या माल का दूसरा नाम आज़माएँ।',
    'Cuba kurangkan perkataan, atau nama lain barang itu.',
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
    'Start on the home page: post what you need or what you offer.',
    'होम पेज से शुरू करें: बताएँ कि आपको क्या चाहिए या आप क्या बेचते हैं।',
    'Mula di laman utama: siarkan keperluan atau tawaran anda.',
  ],
  'go-to-home': ['Go to home', 'होम पर जाएँ', 'Ke laman utama'],

  'limit-reached': ['Limit reached', 'आपकी सीमा पूरी हो गई है', 'Had anda telah dicapai'],
  'limit-reached-text': [
    'You have used up what your tier allows for this.',
    'आपके स्तर में इसकी जितनी सीमा है, वह पूरी हो गई है।',
    'Anda telah menggunakan semua yang dibenarkan oleh tahap anda.',
  ],
  'limit-fills-up-in': ['Your limit resets in', 'नई सीमा इतने समय बाद मिलेगी:', 'Had baharu diberi dalam'],
  // Texts by the platform about each limit
  'Your limit resets in': ['Your limit resets in', 'नई सीमा इतने समय बाद मिलेगी:', 'Had baharu diberi dalam'],
  'Become Silver': ['Become Silver', 'सिल्वर बनें', 'Jadi Silver'],
  'No contacts left': ['No contacts left', 'संपर्कों की सीमा पूरी', 'Had kenalan dicapai'],
  'You have opened all the contacts that your tier allows this month. Silver businesses open 20.': [
    'You have opened all the contacts that your tier allows this month. Silver businesses open 20.',
    'आपके स्तर में इस महीने जितने संपर्क मिलते हैं, वे सब आप खोल चुके हैं। सिल्वर कंपनियाँ 20 खोल सकती हैं।',
    'Anda telah membuka semua kenalan yang dibenarkan oleh tahap anda bulan ini. Perniagaan Silver boleh membuka 20.',
  ],
  'Requirement limit reached': ['Requirement limit reached', 'ज़रूरतों की सीमा पूरी', 'Had keperluan dicapai'],
  'You have posted all the requirements that your tier allows this week. Silver businesses post as many as they like.': [
    'You have posted all the requirements that your tier allows this week. Silver businesses post as many as they like.',
    'आपके स्तर में इस हफ़्ते जितनी ज़रूरतें पोस्ट हो सकती हैं, वे सब आप कर चुके हैं। सिल्वर कंपनियाँ जितनी चाहें पोस्ट कर सकती हैं।',
    'Anda telah menyiarkan semua keperluan yang dibenarkan oleh tahap anda minggu ini. Perniagaan Silver boleh menyiarkan sebanyak yang mereka mahu.',
  ],
  'Chat limit reached': ['Chat limit reached', 'नई चैट की सीमा पूरी', 'Had sembang baharu dicapai'],
  'You have started all the chats that your tier allows this week. Chats that are open stay open.': [
    'You have started all the chats that your tier allows this week. Chats that are open stay open.',
    'आपके स्तर में इस हफ़्ते जितनी नई चैट मिलती हैं, वे सब आप शुरू कर चुके हैं। जो चैट खुली हैं, वे खुली रहेंगी।',
    'Anda telah memulakan semua sembang yang dibenarkan oleh tahap anda minggu ini. Sembang yang sudah dibuka kekal terbuka.',
  ],
  'Answer limit reached': ['Answer limit reached', 'जवाबों की सीमा पूरी', 'Had jawapan dicapai'],
  'You have sent all the proposals and enquiries that your tier allows this week. Silver businesses send as many as they like.': [
    'You have sent all the proposals and enquiries that your tier allows this week. Silver businesses send as many as they like.',
    'आपके स्तर में इस हफ़्ते जितने प्रस्ताव और पूछताछ भेजी जा सकती हैं, वे सब आप भेज चुके हैं। सिल्वर कंपनियाँ जितनी चाहें भेज सकती हैं।',
    'Anda telah menghantar semua cadangan dan pertanyaan yang dibenarkan oleh tahap anda minggu ini. Perniagaan Silver boleh menghantar sebanyak yang mereka mahu.',
  ],
  'Connection limit reached': ['Connection limit reached', 'जुड़ने के अनुरोधों की सीमा पूरी', 'Had permintaan hubungan dicapai'],
  'You have sent all the connection requests that your tier allows this week. Requests to you can still be accepted.': [
    'You have sent all the connection requests that your tier allows this week. Requests to you can still be accepted.',
    'आपके स्तर में इस हफ़्ते जुड़ने के जितने अनुरोध भेजे जा सकते हैं, वे सब आप भेज चुके हैं। आपको मिले अनुरोध आप अब भी स्वीकार कर सकते हैं।',
    'Anda telah menghantar semua permintaan hubungan yang dibenarkan oleh tahap anda minggu ini. Permintaan kepada anda masih boleh diterima.',
  ],
  '{count} day': ['{count} day', '{count} दिन', '{count} hari'],
  '{count} days': ['{count} days', '{count} दिन', '{count} hari'],
} satisfies Words;
