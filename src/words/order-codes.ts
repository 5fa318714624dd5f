import type { Words } from '@app/records/lists';

/** Confirming an order with a code, and the result. */
export default {
  'place-the-order': ['Place the order', 'ऑर्डर करें', 'Buat pesanan'],
  'accept-the-order': ['Accept the order', 'ऑर्डर स्वीकार करें', 'Terima pesanan'],
  'place-the-order-for': ['Place the order for {amount}', '{amount} का ऑर्डर करें', 'Buat pesanan bernilai {amount}'],
  'accept-the-order-for': ['Accept the order for {amount}', '{amount} का ऑर्डर स्वीकार करें', 'Terima pesanan bernilai {amount}'],
  'order-has-arrived': ['Your last order was placed', 'आपका पिछला ऑर्डर हो चुका है', 'Pesanan terakhir anda telah dibuat'],
  'order-has-arrived-text': [
    'We could not tell you before. It is order {number}; what you enter now is a new order.',
    'हम आपको पहले नहीं बता पाए। वह ऑर्डर {number} है; अब आप जो लिखेंगे वह नया होगा।',
    'Kami tidak sempat memberitahu anda sebelum ini. Ia pesanan {number}; apa yang anda tulis sekarang ialah pesanan baharu.',
  ],
  'add-your-phone': ['Add your phone number', 'अपना फ़ोन नंबर जोड़ें', 'Tambah nombor telefon anda'],
  'close-the-order': ['Close the order', 'ऑर्डर बंद करें', 'Tutup pesanan'],

  'order-without-guarantee': [
    'You can place the order without it, or try again later.',
    'आप इसके बिना ऑर्डर कर सकते हैं, या बाद में फिर से कोशिश करें।',
    'Anda boleh membuat pesanan tanpanya, atau cuba lagi nanti.',
  ],
  'was-the-order-placed': ['Was the order placed?', 'क्या ऑर्डर हो गया?', 'Adakah pesanan telah dibuat?'],
  'was-the-order-placed-text': [
    'The connection dropped before we got an answer. Check your orders before you place it again.',
    'जवाब मिलने से पहले कनेक्शन टूट गया। दोबारा ऑर्डर करने से पहले अपने ऑर्डर देख लें।',
    'Sambungan terputus sebelum kami menerima jawapan. Semak pesanan anda sebelum membuatnya semula.',
  ],

  'order-initiated': ['Order sent', 'ऑर्डर भेजा गया', 'Pesanan dibuat'],
  'you-have-successfully-initiated-the-order-process': [
    'The other side has your order',
    'दूसरे पक्ष को आपका ऑर्डर मिल गया है',
    'Pesanan anda telah sampai kepada rakan niaga anda',
  ],
  'the-order-will-be-confirmed-when-the-other-party-accepts-the-order-as-well': [
    'It is confirmed when they accept it',
    'उनके स्वीकार करते ही यह पक्का हो जाएगा',
    'Ia sah sebaik sahaja mereka bersetuju',
  ],
  'order-detail': ['See the order', 'ऑर्डर देखें', 'Lihat pesanan'],
  'order-confirmed-successfully': ['Order accepted', 'ऑर्डर स्वीकार हुआ', 'Pesanan dipersetujui'],
  'your-order-has-been-confirmed-successfully': [
    'Both sides have accepted it',
    'दोनों पक्षों ने इसे स्वीकार कर लिया है',
    'Kedua-dua pihak telah bersetuju',
  ],
  'order-confirmed-on': ['Accepted on', 'स्वीकार होने की तारीख', 'Dipersetujui pada'],
  'closure-initiated': ['Closed on your side', 'आपकी ओर से बंद', 'Ditutup di pihak anda'],
  'you-have-successfully-closed-the-order-from-your-end': [
    'We have told the other side',
    'हमने दूसरे पक्ष को बता दिया है',
    'Kami telah memaklumkan rakan niaga anda',
  ],
  'the-order-will-be-closed-when-the-other-party-closes-the-order-as-well': [
    'It ends when the other side closes it, too',
    'दूसरा पक्ष भी इसे बंद करेगा, तब यह पूरा होगा',
    'Ia tamat apabila rakan niaga anda turut menutupnya',
  ],
  'order-closed-successfully': ['Order closed', 'ऑर्डर बंद हुआ', 'Pesanan ditutup'],
  'your-order-has-been-closed-successfully': [
    'Both sides have closed it',
    'दोनों पक्षों ने इसे बंद कर दिया है',
    'Kedua-dua pihak telah menutupnya',
  ],
  'order-closed-on': ['Closed on', 'बंद होने की तारीख', 'Ditutup pada'],

  'new-business': ['New business', 'नई कंपनी', 'Perniagaan baharu'],
  'we-fill-in-known-business': [
    'If we know the business, we fill in the rest.',
    'अगर हम इस कंपनी को जानते हैं, तो बाकी जानकारी हम भर देंगे।',
    'Jika kami mengenali perniagaan ini, kami isikan selebihnya.',
  ],
  'Business created successfully': ['Business created successfully', 'कंपनी जोड़ दी गई', 'Perniagaan telah ditambah'],
} satisfies Words;
