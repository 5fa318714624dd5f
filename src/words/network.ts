import type { Words } from '@app/records/lists';

/** Businesses, their connections and how to reach them. */
export default {
  connections: ['Connections', 'जुड़ी कंपनियाँ', 'Hubungan'],
  received: ['Received', 'मिले हुए', 'Diterima'],
  sent: ['Sent', 'भेजे हुए', 'Dihantar'],
  call: ['Call', 'कॉल करें', 'Telefon'],
  write: ['Write', 'लिखें', 'Tulis'],
  decline: ['Decline', 'अस्वीकार करें', 'Tolak'],
  withdraw: ['Withdraw', 'वापस लें', 'Tarik balik'],
  'my-network': ['My network', 'मेरा नेटवर्क', 'Rangkaian saya'],
  'no-requests-received': ['No requests at the moment', 'अभी कोई अनुरोध नहीं', 'Tiada permintaan buat masa ini'],
  'no-requests-received-text': [
    'Businesses that want to connect with you appear here.',
    'जो कंपनियाँ आपसे जुड़ना चाहती हैं, वे यहाँ दिखेंगी।',
    'Perniagaan yang ingin terhubung dengan anda dipaparkan di sini.',
  ],
  'no-requests-sent': ['No open requests', 'कोई खुला अनुरोध नहीं', 'Tiada permintaan terbuka'],
  'no-requests-sent-text': ['Find a business and tap “Connect”.', 'कोई कंपनी खोजें और “जुड़ें” पर टैप करें।', 'Cari perniagaan dan ketik “Hubung”.'],
  'connection-requests': ['They want to connect', 'ये आपसे जुड़ना चाहती हैं', 'Ingin terhubung'],
  'no-businesses': ['No businesses found', 'कोई कंपनी नहीं मिली', 'Tiada perniagaan ditemui'],
  'Decline Successfully': ['Decline Successfully', 'अनुरोध अस्वीकार किया गया', 'Permintaan ditolak'],
  'no-connections': ['No connections yet', 'अभी कोई जुड़ी कंपनी नहीं', 'Belum ada hubungan'],
  'no-contact-details': [
    'This business shows no phone number or e-mail. Send a chat message instead.',
    'यह कंपनी न फ़ोन दिखाती है, न ई-मेल। उसे चैट में लिखें।',
    'Perniagaan ini tidak menunjukkan telefon atau e-mel. Tulis kepadanya melalui sembang.',
  ],
  'contacts-left': [
    'Contact details that you can still open: {left} of {all}',
    'आप इतनी और कंपनियों की संपर्क जानकारी देख सकते हैं: {left} (कुल {all} में से)',
    'Butiran hubungan yang masih boleh anda buka: {left} daripada {all}',
  ],
  'write-e-mail': ['Write an e-mail', 'ई-मेल लिखें', 'Tulis e-mel'],
  'Remove Connection': ['Remove connection', 'कनेक्शन हटाएँ', 'Buang hubungan'],
  'Are you sure you want to remove this connection?': [
    'Are you sure you want to remove this connection?',
    'क्या आप सचमुच यह कनेक्शन हटाना चाहते हैं?',
    'Adakah anda pasti mahu membuang hubungan ini?',
  ],
  'Connection Removed': ['Connection Removed', 'कनेक्शन हटाया गया', 'Hubungan dibuang'],
  'Removed Successfully': ['Removed Successfully', 'हटा दिया गया', 'Telah dibuang'],
  'Withdrawed Successfully': ['Withdrawed Successfully', 'अनुरोध वापस लिया गया', 'Permintaan ditarik balik'],
  'Declined Successfully': ['Declined Successfully', 'अनुरोध अस्वीकार किया गया', 'Permintaan ditolak'],
} satisfies Words;
