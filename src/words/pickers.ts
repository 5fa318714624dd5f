import type { Words } from '@app/records/lists';

/** Pickers, filters and viewers. */
export default {
  countries: ['Countries', 'देश', 'Negara'],
  state: ['State', 'राज्य', 'Negeri'],
  city: ['City', 'शहर', 'Bandar'],
  'Port Of Arrival': ['Port of arrival', 'पहुँचने का बंदरगाह', 'Pelabuhan ketibaan'],
  'Port Of Loading': ['Port of loading', 'लदान का बंदरगाह', 'Pelabuhan pemuatan'],
  'Port Of Destination': ['Port of destination', 'गंतव्य बंदरगाह', 'Pelabuhan destinasi'],
  'Port Of Source': ['Port of source', 'रवानगी का बंदरगाह', 'Pelabuhan asal'],
  language: ['Language', 'भाषा', 'Bahasa'],
  category: ['Category', 'श्रेणी', 'Kategori'],
  'sub-category': ['Sub-category', 'उप-श्रेणी', 'Subkategori'],
  categories: ['Categories', 'श्रेणियाँ', 'Kategori'],
  'Trader type': ['Trader type', 'व्यापारी का प्रकार', 'Jenis pedagang'],
  'requirement-type': ['Buy or sell', 'खरीदें या बेचें', 'Beli atau jual'],
  'choose-a-category': ['Choose a category', 'श्रेणी चुनें', 'Pilih kategori'],
  'choose-a-sub-category': ['Choose a sub-category', 'उप-श्रेणी चुनें', 'Pilih subkategori'],
  'choose-up-to-seven': ['Choose up to seven', 'अधिकतम सात चुनें', 'Pilih hingga tujuh'],

  'page-of': ['Page {page} of {pages}', 'पेज {page} / {pages}', 'Halaman {page} daripada {pages}'],
  'zoom-in': ['Zoom in', 'बड़ा करें', 'Besarkan'],
  'zoom-out': ['Zoom out', 'छोटा करें', 'Kecilkan'],
  'fit-to-width': ['Fit to width', 'चौड़ाई में भरें', 'Muat lebar'],
  'fit-to-page': ['Fit to page', 'पूरा पेज', 'Muat halaman'],
  rotate: ['Rotate', 'घुमाएँ', 'Putar'],
  'full-screen': ['Full screen', 'पूरी स्क्रीन', 'Skrin penuh'],
  'next-page': ['Next page', 'अगला पेज', 'Halaman seterusnya'],
  'previous-page': ['Previous page', 'पिछला पेज', 'Halaman sebelumnya'],
  'cannot-be-shown': ['This file cannot be shown here', 'यह फ़ाइल यहाँ नहीं दिखाई जा सकती', 'Fail ini tidak dapat dipaparkan di sini'],
  'save-the-file': ['Save the file', 'फ़ाइल सहेजें', 'Simpan fail'],
  'file-saved': ['Saved among your downloads', 'आपके डाउनलोड में सहेजा गया', 'Disimpan dalam muat turun anda'],
  'file-not-saved': ['The file was not saved. Try again', 'फ़ाइल सहेजी नहीं गई। फिर से कोशिश करें', 'Fail tidak disimpan. Cuba lagi'],

  'terms-have-changed': ['Our terms have changed', 'हमारी शर्तें बदल गई हैं', 'Terma kami telah berubah'],
  'terms-have-changed-text': [
    'Please read and accept them to continue.',
    'आगे बढ़ने के लिए इन्हें पढ़कर स्वीकार करें।',
    'Sila baca dan terima untuk meneruskan.',
  ],
  'i-have-read-and-accept-the': ['I have read and accept the', 'मैंने पढ़ लिया है और मुझे स्वीकार हैं:', 'Saya telah membaca dan menerima'],
  accept: ['Accept', 'स्वीकार करें', 'Terima'],
} satisfies Words;
