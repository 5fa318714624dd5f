import type { Words } from '../words';

/** Pickers, filters and viewers. */
export default {
  country: ['Country', 'देश', 'Negara'],
  countries: ['Countries', 'देश', 'Negara'],
  state: ['State', 'राज्य', 'Negeri'],
  city: ['City', 'शहर', 'Bandar'],
  unit: ['Unit', 'इकाई', 'Unit'],
  port: ['Port', 'बंदरगाह', 'Pelabuhan'],
  currency: ['Currency', 'मुद्रा', 'Mata wang'],
  language: ['Language', 'भाषा', 'Bahasa'],
  category: ['Category', 'श्रेणी', 'Kategori'],
  'sub-category': ['Sub-category', 'उप-श्रेणी', 'Subkategori'],
  categories: ['Categories', 'श्रेणियाँ', 'Kategori'],
  'sub-categories': ['Sub-categories', 'उप-श्रेणियाँ', 'Subkategori'],
  'requirement-type': ['Buy or sell', 'खरीद या बिक्री', 'Beli atau jual'],
  'choose-a-category': ['Choose a category', 'श्रेणी चुनें', 'Pilih kategori'],
  'choose-a-sub-category': ['Choose a sub-category', 'उप-श्रेणी चुनें', 'Pilih subkategori'],
  'filter-businesses': ['Filter businesses', 'कंपनियाँ छाँटें', 'Tapis perniagaan'],
  chosen: ['chosen', 'चुने गए', 'dipilih'],
  'choose-up-to-seven': ['Choose up to seven', 'अधिकतम सात चुनें', 'Pilih hingga tujuh'],

  preview: ['Preview', 'झलक', 'Pratonton'],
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

  'terms-have-changed': ['Our terms have changed', 'हमारी शर्तें बदल गई हैं', 'Terma kami telah berubah'],
  'terms-have-changed-text': [
    'Please read and accept them to go on.',
    'आगे बढ़ने के लिए इन्हें पढ़कर स्वीकार करें।',
    'Sila baca dan terima untuk meneruskan.',
  ],
  'i-have-read-and-accept-the': ['I have read and accept the', 'मैंने पढ़ लिया और स्वीकार है:', 'Saya telah membaca dan menerima'],
  accept: ['Accept', 'स्वीकार करें', 'Terima'],
} satisfies Words;
