import type { Words } from '@app/records/lists';

/** Requirement cards and what can be done with them. */
export default {
  closed: ['Closed', 'बंद', 'Ditutup'],
  'by-date': ['by {date}', '{date} तक', 'sebelum {date}'],
  'no-proposals': ['No proposals yet', 'अभी कोई प्रस्ताव नहीं', 'Belum ada cadangan'],
  'one-proposal': ['1 proposal', '1 प्रस्ताव', '1 cadangan'],
  'count-proposals': ['{count} proposals', '{count} प्रस्ताव', '{count} cadangan'],
  'no-enquiries': ['No enquiries yet', 'अभी कोई पूछताछ नहीं', 'Belum ada pertanyaan'],
  'one-enquiry': ['1 enquiry', '1 पूछताछ', '1 pertanyaan'],
  'count-enquiries': ['{count} enquiries', '{count} पूछताछ', '{count} pertanyaan'],
  'chat-to-buyer': [
    'Hello, I can supply this: {title}.',
    'नमस्ते, मैं यह सप्लाई कर सकता हूँ: {title}।',
    'Helo, saya boleh membekalkan ini: {title}.',
  ],
  'chat-to-seller': [
    'Hello, I am interested in this: {title}.',
    'नमस्ते, मुझे इसमें रुचि है: {title}।',
    'Helo, saya berminat dengan ini: {title}.',
  ],
  'Close Demand': ['Close Demand', 'माँग बंद करें', 'Tutup permintaan'],
  'Are you sure you want to close the demand?': [
    'Are you sure you want to close the demand?',
    'क्या आप सचमुच यह माँग बंद करना चाहते हैं?',
    'Adakah anda pasti mahu menutup permintaan ini?',
  ],
  'Once closed you will not receive any proposals for this demand.': [
    'Once closed you will not receive any proposals for this demand.',
    'बंद होने के बाद आपको इस माँग के लिए कोई प्रस्ताव नहीं मिलेगा।',
    'Setelah ditutup, anda tidak akan menerima cadangan untuk permintaan ini.',
  ],
  Ok: ['Ok', 'ठीक है', 'Baik'],
  'Closed Successfully': ['Closed Successfully', 'माँग बंद हो गई', 'Telah ditutup'],
  'Delete Requirement': ['Delete Requirement', 'ज़रूरत मिटाएँ', 'Padam keperluan'],
  'Are you sure you want to delete this requirement?': [
    'Are you sure you want to delete this requirement?',
    'क्या आप सचमुच यह ज़रूरत मिटाना चाहते हैं?',
    'Adakah anda pasti mahu memadam keperluan ini?',
  ],
  'Deleted Status Successfully': ['Deleted Status Successfully', 'ज़रूरत मिटा दी गई', 'Telah dipadam'],
  'Copy Demand': ['Copy Demand', 'माँग कॉपी करें', 'Salin permintaan'],
  'Invite Exporters': ['Invite Exporters', 'निर्यातकों को बुलाएँ', 'Jemput pengeksport'],
  'Invite Importers': ['Invite Importers', 'आयातकों को बुलाएँ', 'Jemput pengimport'],

  // One requirement
  requirement: ['Requirement', 'ज़रूरत', 'Keperluan'],
  'requirement-failed': ['The requirement did not load', 'ज़रूरत लोड नहीं हुई', 'Keperluan tidak dapat dimuatkan'],
  'requirement-gone': ['This requirement is no longer there', 'यह ज़रूरत अब नहीं रही', 'Keperluan ini sudah tiada'],
  'minimum-order': ['Minimum order', 'न्यूनतम ऑर्डर', 'Pesanan minimum'],
  'order-type': ['Kind of order', 'ऑर्डर का प्रकार', 'Jenis pesanan'],
  'goods-from': ['Goods come from', 'माल कहाँ से आए', 'Barang datang dari'],
  'goods-to': ['Goods go to', 'माल कहाँ जाए', 'Barang dihantar ke'],
  ports: ['Ports of destination', 'गंतव्य बंदरगाह', 'Pelabuhan destinasi'],
  'open-picture': ['Open the picture', 'तस्वीर खोलें', 'Buka gambar'],
  'see-proposals': ['See proposals', 'प्रस्ताव देखें', 'Lihat cadangan'],
  'see-enquiries': ['See enquiries', 'पूछताछ देखें', 'Lihat pertanyaan'],
  'see-your-proposal': ['See your proposal', 'अपना प्रस्ताव देखें', 'Lihat cadangan anda'],
  'see-your-enquiry': ['See your enquiry', 'अपनी पूछताछ देखें', 'Lihat pertanyaan anda'],
  'Invite Buyers': ['Invite Buyers', 'खरीदारों को बुलाएँ', 'Jemput pembeli'],

  // Who could answer
  invite: ['Invite', 'बुलाएँ', 'Jemput'],
  'businesses-that-fit': ['Businesses that fit', 'आपके लिए सही कंपनियाँ', 'Perniagaan yang sesuai'],
  'businesses-that-fit-text': [
    'They deal in these goods. Invite them to answer.',
    'ये इसी माल का कारोबार करती हैं। उन्हें जवाब देने के लिए बुलाएँ।',
    'Mereka berdagang barang ini. Jemput mereka menjawab.',
  ],
  'no-businesses-fit': ['No business fits yet', 'अभी कोई कंपनी मेल नहीं खाती', 'Belum ada perniagaan yang sesuai'],
  'no-businesses-fit-text': [
    'Your requirement stands on the board, where everybody can answer it.',
    'आपकी ज़रूरत बोर्ड पर है, जहाँ हर कोई जवाब दे सकता है।',
    'Keperluan anda ada di papan, dan sesiapa sahaja boleh menjawabnya.',
  ],
  'businesses-failed': ['The businesses did not load', 'कंपनियाँ लोड नहीं हुईं', 'Perniagaan tidak dapat dimuatkan'],
  'related-sellers': ['Who sells this', 'यह कौन बेचता है', 'Siapa yang menjual ini'],
  'related-buyers': ['Who buys this', 'यह कौन खरीदता है', 'Siapa yang membeli ini'],
  'related-requirements': ['Related requirements', 'मिलती-जुलती ज़रूरतें', 'Keperluan berkaitan'],
  'no-related-requirements': ['No related requirements yet', 'अभी कोई मिलती-जुलती ज़रूरत नहीं', 'Belum ada keperluan berkaitan'],
  'all-demands': ['All demands', 'सभी माँगें', 'Semua permintaan'],
  'own-demands': ['My demands', 'मेरी माँगें', 'Permintaan saya'],
  'no-own-demands-text': [
    'Post what you want to buy or to sell, and others will answer.',
    'बताएँ कि आप क्या खरीदना या बेचना चाहते हैं, और दूसरे जवाब देंगे।',
    'Siarkan apa yang anda mahu beli atau jual, dan orang lain akan menjawab.',
  ],

  // The board
  post: ['Post', 'पोस्ट करें', 'Siar'],
  newest: ['Newest', 'नई पहले', 'Terbaharu'],
  'best-fit': ['Best fit', 'सबसे उपयुक्त', 'Paling sesuai'],
  'newest-first': ['Newest first', 'सबसे नई पहले', 'Terbaharu dahulu'],
  'best-fit-first': ['What fits your goods first', 'आपके माल के लायक पहले', 'Yang sesuai dengan barang anda dahulu'],
  'demand-type': ['What do you want to see?', 'आप क्या देखना चाहते हैं?', 'Apa yang anda mahu lihat?'],
  'no-requirements': ['No requirements yet', 'अभी कोई ज़रूरत नहीं', 'Belum ada keperluan'],
  'no-requirements-text': [
    'What businesses want to buy and to sell will stand here.',
    'कंपनियाँ जो खरीदना और बेचना चाहती हैं, वह यहाँ दिखेगा।',
    'Apa yang perniagaan mahu beli dan jual akan dipaparkan di sini.',
  ],
  'requirements-failed': ['The requirements did not load', 'ज़रूरतें लोड नहीं हुईं', 'Keperluan tidak dapat dimuatkan'],
} satisfies Words;
