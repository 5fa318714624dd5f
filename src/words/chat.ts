import type { Words } from '@app/records/lists';

/** Conversations between businesses. */
export default {
  caption: ['Caption', 'कैप्शन', 'Kapsyen'],
  attach: ['Attach', 'जोड़ें', 'Lampirkan'],
  camera: ['Camera', 'कैमरा', 'Kamera'],
  document: ['Document', 'दस्तावेज़', 'Dokumen'],
  play: ['Play', 'चलाएँ', 'Main'],
  pause: ['Pause', 'रोकें', 'Jeda'],
  online: ['Online', 'ऑनलाइन', 'Dalam talian'],
  'last-seen': ['Last seen: {when}', 'आख़िरी बार: {when}', 'Kali terakhir dilihat: {when}'],
  Today: ['Today', 'आज', 'Hari ini'],
  Yesterday: ['Yesterday', 'कल', 'Semalam'],
  'say-hello': ['Write the first message.', 'पहला संदेश लिखें।', 'Tulis mesej pertama.'],
  'new-messages': ['New messages', 'नए संदेश', 'Mesej baharu'],
  read: ['Read', 'पढ़ा गया', 'Dibaca'],
  'is-sent': ['Sending', 'भेजा जा रहा है', 'Menghantar'],
  'waits-for-the-network': ['Waits for the network', 'नेटवर्क का इंतज़ार है', 'Menunggu rangkaian'],
  'not-sent-try-again': ['Not sent. Tap to try again', 'नहीं भेजा गया। फिर भेजने के लिए टैप करें', 'Tidak dihantar. Ketik untuk cuba lagi'],
  recording: ['Recording', 'रिकॉर्डिंग', 'Merakam'],
  'record-a-voice-note': ['Record a voice note', 'वॉइस नोट रिकॉर्ड करें', 'Rakam nota suara'],
  'voice-note': ['Voice note', 'वॉइस नोट', 'Nota suara'],
  'microphone-not-allowed': [
    'The app may not use the microphone. You can allow it in the settings of your phone.',
    'ऐप को माइक्रोफ़ोन की अनुमति नहीं है। आप इसे फ़ोन की सेटिंग में दे सकते हैं।',
    'Aplikasi tidak dibenarkan menggunakan mikrofon. Anda boleh membenarkannya dalam tetapan telefon.',
  ],
  'to-somebody': ['to {name}', '{name} को', 'kepada {name}'],
  "Can't share more than 5 images": [
    "Can't share more than 5 images",
    '5 से ज़्यादा तस्वीरें नहीं भेजी जा सकतीं',
    'Tidak boleh berkongsi lebih daripada 5 imej',
  ],
  'Delete For Everyone': ['Delete For Everyone', 'सबके लिए मिटाएँ', 'Padam untuk semua'],
  'Delete For Me': ['Delete For Me', 'मेरे लिए मिटाएँ', 'Padam untuk saya'],
  'Copy Message': ['Copy Message', 'संदेश कॉपी करें', 'Salin mesej'],
  'This message can no longer be deleted': [
    'This message can no longer be deleted',
    'यह संदेश अब नहीं मिटाया जा सकता',
    'Mesej ini tidak boleh dipadam lagi',
  ],
  'no-chats': ['No chats yet', 'अभी कोई चैट नहीं', 'Belum ada sembang'],
  'no-chats-text': [
    'Open a business or a requirement and tap “Chat”.',
    'कोई कंपनी या ज़रूरत खोलें और “चैट” पर टैप करें।',
    'Buka perniagaan atau keperluan dan ketik “Sembang”.',
  ],
} satisfies Words;
