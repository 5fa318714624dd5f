import type { Words } from '@app/records/lists';

/** Businesses, their connections and how to reach them. */
export default {
  connections: ['Connections', 'जुड़ी कंपनियाँ', 'Hubungan'],
  received: ['Received', 'मिले', 'Diterima'],
  sent: ['Sent', 'भेजे', 'Dihantar'],
  call: ['Call', 'कॉल करें', 'Panggil'],
  write: ['Write', 'लिखें', 'Tulis'],
  decline: ['Decline', 'ठुकराएँ', 'Tolak'],
  withdraw: ['Withdraw', 'वापस लें', 'Tarik balik'],
  'my-network': ['My network', 'मेरा नेटवर्क', 'Rangkaian saya'],
  'no-requests-received': ['No requests at the moment', 'अभी कोई अनुरोध नहीं', 'Tiada permintaan buat masa ini'],
  'no-requests-received-text': [
    'Businesses that want to connect with you appear here.',
    'जो कंपनियाँ आपसे जुड़ना चाहती हैं, वे यहाँ दिखेंगी।',
    'Perniagaan yang ingin berhubung dengan anda muncul di sini.',
  ],
  'no-requests-sent': ['No open requests', 'कोई खुला अनुरोध नहीं', 'Tiada permintaan terbuka'],
  'no-requests-sent-text': ['Find a business and tap “Connect”.', 'कोई कंपनी खोजें और “जुड़ें” पर टैप करें।', 'Cari perniagaan dan ketik “Hubung”.'],
  'connection-requests': ['They want to connect', 'ये जुड़ना चाहते हैं', 'Mereka ingin berhubung'],
  'no-businesses': ['No businesses found', 'कोई कंपनी नहीं मिली', 'Tiada perniagaan ditemui'],
  'Decline Successfully': ['Decline Successfully', 'अनुरोध ठुकराया गया', 'Berjaya ditolak'],
  'no-connections': ['No connections yet', 'अभी कोई जुड़ी कंपनी नहीं', 'Belum ada hubungan'],
  'no-contact-details': [
    'This business shows neither phone nor e-mail. Write to it in a chat.',
    'यह कंपनी फ़ोन या ई-मेल नहीं दिखाती। इसे चैट में लिखें।',
    'Perniagaan ini tidak menunjukkan telefon atau e-mel. Tulis kepadanya dalam sembang.',
  ],
  'contacts-left': [
    'You can look at the contact details of {left} more businesses ({all} in all).',
    'आप {left} और कंपनियों की संपर्क जानकारी देख सकते हैं (कुल {all})।',
    'Anda boleh melihat butiran hubungan {left} perniagaan lagi (semuanya {all}).',
  ],
  'write-e-mail': ['Write an e-mail', 'ई-मेल लिखें', 'Tulis e-mel'],
  'Remove Connection': ['Remove Connection', 'जुड़ाव हटाएँ', 'Buang hubungan'],
  'Are you sure you want to remove this connection?': [
    'Are you sure you want to remove this connection?',
    'क्या आप वाकई यह जुड़ाव हटाना चाहते हैं?',
    'Adakah anda pasti mahu membuang hubungan ini?',
  ],
  'Connection Removed': ['Connection Removed', 'जुड़ाव हटाया गया', 'Hubungan dibuang'],
  'Removed Successfully': ['Removed Successfully', 'हटाया गया', 'Berjaya dibuang'],
  'Withdrawed Successfully': ['Withdrawed Successfully', 'अनुरोध वापस लिया गया', 'Berjaya ditarik balik'],
  'Declined Successfully': ['Declined Successfully', 'अनुरोध ठुकराया गया', 'Berjaya ditolak'],
} satisfies Words;
