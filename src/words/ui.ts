import type { Words } from '@app/records/lists';

/** What the shared visual pieces say. They may show before the list has arrived, so their keys are the English texts. */
export default {
  Optional: ['Optional', 'वैकल्पिक', 'Pilihan'],
  Choose: ['Choose', 'चुनें', 'Pilih'],
  Close: ['Close', 'बंद करें', 'Tutup'],
  Clear: ['Clear', 'साफ़ करें', 'Kosongkan'],
  'Clear the search': ['Clear the search', 'खोज साफ़ करें', 'Kosongkan carian'],
  'Country code': ['Country code', 'देश का कोड', 'Kod negara'],
  Code: ['Code', 'कोड', 'Kod'],
  'by sea': ['by sea', 'समुद्र से', 'melalui laut'],
  'by air': ['by air', 'हवाई मार्ग से', 'melalui udara'],
  'by road': ['by road', 'सड़क से', 'melalui jalan raya'],
  'by rail': ['by rail', 'रेल से', 'melalui kereta api'],
  '+ 1 country': ['+ 1 country', '+ 1 देश', '+ 1 negara'],
  '+ {count} countries': ['+ {count} countries', '+ {count} देश', '+ {count} negara'],
  'From {from} to {to}, {way}': ['From {from} to {to}, {way}', '{from} से {to} तक, {way}', 'Dari {from} ke {to}, {way}'],
  'This did not load': ['This did not load', 'यह लोड नहीं हुआ', 'Ini tidak dapat dimuatkan'],
  'More did not load. Try again': ['More did not load. Try again', 'और लोड नहीं हुआ। फिर कोशिश करें', 'Selebihnya tidak dimuatkan. Cuba lagi'],
  'Try again': ['Try again', 'फिर से कोशिश करें', 'Cuba lagi'],
  'Something went wrong. Nothing you have written is lost.': [
    'Something went wrong. Nothing you have written is lost.',
    'कुछ गड़बड़ हो गई। आपका लिखा कुछ भी नहीं खोया है।',
    'Ada yang tidak kena. Tiada tulisan anda yang hilang.',
  ],
  'The connection dropped. Nothing you have written is lost.': [
    'The connection dropped. Nothing you have written is lost.',
    'कनेक्शन टूट गया। आपका लिखा कुछ भी नहीं खोया है।',
    'Sambungan terputus. Tiada tulisan anda yang hilang.',
  ],
  'Fill this in': ['Fill this in', 'इसे भरें', 'Isi ruangan ini'],
  'Check this': ['Check this', 'इसे जाँचें', 'Semak ini'],
  'Check the number': ['Check the number', 'नंबर जाँचें', 'Semak nombor'],
  'Check the number. It should look like {example}': [
    'Check the number. It should look like {example}',
    'नंबर जाँचें। वह ऐसा होना चाहिए: {example}',
    'Semak nombor. Contohnya {example}',
  ],
  Back: ['Back', 'पीछे', 'Kembali'],
  Bold: ['Bold', 'मोटे अक्षर', 'Tebal'],
  Italic: ['Italic', 'तिरछे अक्षर', 'Condong'],
  Underline: ['Underline', 'नीचे रेखा', 'Garis bawah'],
} satisfies Words;
