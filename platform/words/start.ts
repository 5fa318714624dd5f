import type { Words } from '../words';

/** What the app says by itself, whatever page shows. */
const words: Words = {
  'You are offline': ['You are offline', 'आप ऑफ़लाइन हैं', 'Anda di luar talian'],
  'The app goes on by itself as soon as the connection is back.': [
    'The app goes on by itself as soon as the connection is back.',
    'कनेक्शन लौटते ही ऐप अपने आप आगे बढ़ेगा।',
    'Aplikasi akan bersambung sendiri sebaik sahaja sambungan pulih.',
  ],
  'There is still no connection.': ['There is still no connection.', 'अभी भी कोई कनेक्शन नहीं है।', 'Masih tiada sambungan.'],
  'This page could not be opened. Check your connection and try again.': [
    'This page could not be opened. Check your connection and try again.',
    'यह पेज नहीं खुल सका। अपना कनेक्शन जाँचें और फिर कोशिश करें।',
    'Halaman ini tidak dapat dibuka. Semak sambungan anda dan cuba lagi.',
  ],
  'Update the app': ['Update the app', 'ऐप अपडेट करें', 'Kemas kini aplikasi'],
  'This version can no longer be used. The new one is in the store.': [
    'This version can no longer be used. The new one is in the store.',
    'यह संस्करण अब काम नहीं करता। नया संस्करण स्टोर में है।',
    'Versi ini tidak boleh digunakan lagi. Versi baharu ada di gedung aplikasi.',
  ],
  'Get the update': ['Get the update', 'अपडेट पाएँ', 'Dapatkan kemas kini'],
};
export default words;
