import type { Words } from '@app/records/lists';

/** The platform's guides, and its texts about its partners and itself. The keys are the texts that it sends. */
export default {
  // How it works
  'How importers buy': ['How importers buy', 'आयातक कैसे खरीदते हैं', 'Cara pengimport membeli'],
  'From your requirement to a container in your port.': [
    'From your requirement to a container in your port.',
    'ज़रूरत से आपके बंदरगाह पर कंटेनर तक।',
    'Daripada keperluan hingga kontena di pelabuhan anda.',
  ],
  'Say what you need': ['Say what you need', 'बताएँ कि आपको क्या चाहिए', 'Nyatakan keperluan anda'],
  'Post a requirement with quantity, price and port.': [
    'Post a requirement with quantity, price and port.',
    'मात्रा, भाव और बंदरगाह के साथ ज़रूरत पोस्ट करें।',
    'Siarkan keperluan dengan kuantiti, harga dan pelabuhan.',
  ],
  'Compare proposals': ['Compare proposals', 'प्रस्तावों की तुलना करें', 'Bandingkan cadangan'],
  'Exporters answer with their price and date.': [
    'Exporters answer with their price and date.',
    'निर्यातक अपना भाव और तारीख बताते हैं।',
    'Pengeksport menjawab dengan harga dan tarikh mereka.',
  ],
  'Place the order': ['Place the order', 'ऑर्डर करें', 'Buat pesanan'],
  'Both sides confirm with a code. The documents are kept with the order.': [
    'Both sides confirm with a code. The documents are kept with the order.',
    'दोनों पक्ष कोड से पुष्टि करते हैं। दस्तावेज़ ऑर्डर के साथ रहते हैं।',
    'Kedua-dua pihak mengesahkan dengan kod. Dokumen disimpan bersama pesanan.',
  ],
  'Pay step by step': ['Pay step by step', 'किस्तों में भुगतान करें', 'Bayar secara berperingkat'],
  'Each due date is in the order. Pay from the wallet or by bank transfer.': [
    'Each due date is in the order. Pay from the wallet or by bank transfer.',
    'हर भुगतान की तारीख ऑर्डर में है। वॉलेट या बैंक ट्रांसफ़र से चुकाएँ।',
    'Setiap tarikh akhir ada dalam pesanan. Bayar daripada dompet atau melalui pindahan bank.',
  ],
  'Follow the goods': ['Follow the goods', 'माल पर नज़र रखें', 'Jejaki barang'],
  'Shipping documents arrive in the app as soon as they are ready.': [
    'Shipping documents arrive in the app as soon as they are ready.',
    'शिपिंग के दस्तावेज़ बनते ही ऐप में आ जाते हैं।',
    'Dokumen penghantaran sampai dalam aplikasi sebaik sahaja ia siap.',
  ],
  'How exporters sell': ['How exporters sell', 'निर्यातक कैसे बेचते हैं', 'Cara pengeksport menjual'],
  'From your warehouse to a buyer who pays.': [
    'From your warehouse to a buyer who pays.',
    'आपके गोदाम से भुगतान करने वाले खरीदार तक।',
    'Dari gudang anda kepada pembeli yang membayar.',
  ],
  'Show your products': ['Show your products', 'अपने उत्पाद दिखाएँ', 'Paparkan produk anda'],
  'Add pictures, prices and where the goods come from.': [
    'Add pictures, prices and where the goods come from.',
    'तस्वीरें, भाव और माल कहाँ से आता है, यह जोड़ें।',
    'Tambah gambar, harga dan tempat asal barang.',
  ],
  'Answer requirements': ['Answer requirements', 'ज़रूरतों का जवाब दें', 'Jawab keperluan'],
  'Send a proposal to buyers who need your goods.': [
    'Send a proposal to buyers who need your goods.',
    'जिन खरीदारों को आपका माल चाहिए, उन्हें प्रस्ताव भेजें।',
    'Hantar cadangan kepada pembeli yang memerlukan barang anda.',
  ],
  'Agree the order': ['Agree the order', 'ऑर्डर तय करें', 'Persetujui pesanan'],
  'Price, terms and dates are in one place.': [
    'Price, terms and dates are in one place.',
    'भाव, शर्तें और तारीखें एक ही जगह।',
    'Harga, terma dan tarikh di satu tempat.',
  ],
  'Ship with help': ['Ship with help', 'मदद के साथ माल भेजें', 'Hantar dengan bantuan'],
  'Compare freight prices and book an inspection.': [
    'Compare freight prices and book an inspection.',
    'ढुलाई के भाव की तुलना करें और माल की जाँच बुक करें।',
    'Bandingkan harga pengangkutan dan tempah pemeriksaan.',
  ],
  'Get your money early': ['Get your money early', 'जल्दी भुगतान पाएँ', 'Terima wang anda lebih awal'],
  'A lender can pay you when the order is accepted.': [
    'A lender can pay you when the order is accepted.',
    'ऑर्डर स्वीकार होते ही ऋणदाता आपको भुगतान कर सकता है।',
    'Pemberi pinjaman boleh membayar anda apabila pesanan diterima.',
  ],

  'Earn on money that is idle': ['Earn on money that is idle', 'खाली पड़े पैसे से कमाएँ', 'Jana pulangan daripada wang terbiar'],
  'Money you don’t need this month can earn until you need it.': [
    'Money you don’t need this month can earn until you need it.',
    'जो पैसा इस महीने नहीं चाहिए, वह तब तक कमाई कर सकता है।',
    'Wang yang tidak diperlukan bulan ini boleh menjana pulangan sementara itu.',
  ],
  'Say how much': ['Say how much', 'राशि बताएँ', 'Nyatakan amaun'],
  'From the balance of your wallet, for 30 days or longer.': [
    'From the balance of your wallet, for 30 days or longer.',
    'आपके वॉलेट की राशि से, 30 दिन या उससे ज़्यादा के लिए।',
    'Daripada baki dompet anda, untuk 30 hari atau lebih lama.',
  ],
  'See what you earn': ['See what you earn', 'देखें कि क्या मिलेगा', 'Lihat pulangannya'],
  'You see the rate of each offer before you agree.': [
    'You see the rate of each offer before you agree.',
    'सहमति देने से पहले आपको हर विकल्प की दर दिखेगी।',
    'Anda melihat kadar setiap tawaran sebelum bersetuju.',
  ],
  'Get it back in time': ['Get it back in time', 'समय पर वापस पाएँ', 'Terima semula tepat pada masanya'],
  'The money returns to your wallet on the day that you chose.': [
    'The money returns to your wallet on the day that you chose.',
    'पैसा आपके चुने हुए दिन वॉलेट में लौट आता है।',
    'Wang kembali ke dompet anda pada hari yang anda pilih.',
  ],
  'Investments open to businesses one after the other. We tell you when it is your turn.': [
    'Investments open to businesses one after the other. We tell you when it is your turn.',
    'निवेश की सुविधा कंपनियों को बारी-बारी से मिलती है। आपकी बारी आने पर हम बताएँगे।',
    'Pelaburan dibuka kepada perniagaan secara bergilir. Kami akan memaklumkan giliran anda.',
  ],

  'Trade across borders, in one place': [
    'Trade across borders, in one place',
    'देश-विदेश का व्यापार, एक ही जगह',
    'Dagangan rentas sempadan di satu tempat',
  ],
  'Zoltra Global brings together buyers, sellers and the people who move goods.': [
    'Zoltra Global brings together buyers, sellers and the people who move goods.',
    'Zoltra Global खरीदारों, विक्रेताओं और माल पहुँचाने वालों को जोड़ता है।',
    'Zoltra Global menghubungkan pembeli, penjual dan pengangkut barang.',
  ],
  'Find partners': ['Find partners', 'साझेदार खोजें', 'Cari rakan niaga'],
  'Businesses from more than 40 countries, with checked documents.': [
    'Businesses from more than 40 countries, with checked documents.',
    '40 से ज़्यादा देशों की कंपनियाँ, जाँचे हुए दस्तावेज़ों के साथ।',
    'Perniagaan dari lebih 40 negara, dengan dokumen yang disemak.',
  ],
  'Agree trades': ['Agree trades', 'सौदे तय करें', 'Persetujui dagangan'],
  'From requirement to proposal to order, without typing anything twice.': [
    'From requirement to proposal to order, without typing anything twice.',
    'ज़रूरत से प्रस्ताव और फिर ऑर्डर, दोबारा कुछ लिखे बिना।',
    'Daripada keperluan kepada cadangan dan pesanan, tanpa menaip semula.',
  ],
  Ship: ['Ship', 'माल भेजें', 'Hantar barang'],
  'Freight, inspection and insurance from people who know the route.': [
    'Freight, inspection and insurance from people who know the route.',
    'ढुलाई, जाँच और बीमा, रास्ते को जानने वालों से।',
    'Pengangkutan, pemeriksaan dan insurans daripada mereka yang mahir dengan laluan itu.',
  ],
  'Pay and finance': ['Pay and finance', 'भुगतान और फ़ाइनेंस', 'Bayar dan biayai'],
  'A wallet for trade, and credit on accepted orders.': [
    'A wallet for trade, and credit on accepted orders.',
    'व्यापार के लिए वॉलेट, और स्वीकार हुए ऑर्डर पर क्रेडिट।',
    'Dompet untuk dagangan, dan kredit untuk pesanan yang diterima.',
  ],
  'Have a question? Talk to us from any page.': [
    'Have a question? Talk to us from any page.',
    'कोई सवाल है? किसी भी पेज से हमसे बात करें।',
    'Ada soalan? Hubungi kami dari mana-mana halaman.',
  ],

  // Partners
  'Freight partners': ['Freight partners', 'ढुलाई के साझेदार', 'Rakan pengangkutan'],
  'Forwarders who quote for your route within a day.': [
    'Forwarders who quote for your route within a day.',
    'फ़ॉरवर्डर जो एक दिन में आपके रास्ते का भाड़ा बताते हैं।',
    'Ejen kargo yang memberi sebut harga untuk laluan anda dalam sehari.',
  ],
  'Ask once': ['Ask once', 'एक बार पूछें', 'Tanya sekali'],
  'One request goes to several forwarders.': [
    'One request goes to several forwarders.',
    'एक ही अनुरोध कई फ़ॉरवर्डरों को जाता है।',
    'Satu permintaan dihantar kepada beberapa ejen kargo.',
  ],
  Compare: ['Compare', 'तुलना करें', 'Bandingkan'],
  'See price, carrier and days side by side.': [
    'See price, carrier and days side by side.',
    'भाव, ढुलाई कंपनी और दिन साथ-साथ देखें।',
    'Lihat harga, pengangkut dan tempoh sebelah-menyebelah.',
  ],
  Book: ['Book', 'बुक करें', 'Tempah'],
  'Pay a part now and the rest when the goods are on board.': [
    'Pay a part now and the rest when the goods are on board.',
    'कुछ अभी चुकाएँ और बाकी माल लदने पर।',
    'Bayar sebahagian sekarang dan bakinya apabila barang dimuatkan.',
  ],
  'Inspection partners': ['Inspection partners', 'जाँच के साझेदार', 'Rakan pemeriksaan'],
  'Somebody looks at the goods before you pay for them.': [
    'Somebody looks at the goods before you pay for them.',
    'आपके भुगतान से पहले कोई माल की जाँच करता है।',
    'Barang diperiksa sebelum anda membayarnya.',
  ],
  'Choose the day': ['Choose the day', 'दिन चुनें', 'Pilih hari'],
  'At the mill, in the warehouse or at the port.': [
    'At the mill, in the warehouse or at the port.',
    'मिल, गोदाम या बंदरगाह पर।',
    'Di kilang, gudang atau pelabuhan.',
  ],
  'Get the report': ['Get the report', 'रिपोर्ट पाएँ', 'Dapatkan laporan'],
  'Weight, moisture, purity and photos, in the app.': [
    'Weight, moisture, purity and photos, in the app.',
    'वज़न, नमी, शुद्धता और फ़ोटो, ऐप में।',
    'Berat, kelembapan, ketulenan dan foto, dalam aplikasi.',
  ],
  Lenders: ['Lenders', 'ऋणदाता', 'Pemberi pinjaman'],
  'Banks and finance companies that know trade.': [
    'Banks and finance companies that know trade.',
    'व्यापार को समझने वाले बैंक और फ़ाइनेंस कंपनियाँ।',
    'Bank dan syarikat kewangan yang memahami dagangan.',
  ],
  'Apply once': ['Apply once', 'एक बार आवेदन करें', 'Mohon sekali'],
  'Your documents are kept and reused.': [
    'Your documents are kept and reused.',
    'आपके दस्तावेज़ सहेजे जाते हैं और फिर काम आते हैं।',
    'Dokumen anda disimpan dan digunakan semula.',
  ],
  'See the cost first': ['See the cost first', 'पहले खर्च देखें', 'Lihat kos dahulu'],
  'You see interest and charges before you apply.': [
    'You see interest and charges before you apply.',
    'आवेदन से पहले आपको ब्याज और शुल्क दिखेंगे।',
    'Anda melihat faedah dan caj sebelum memohon.',
  ],

  // Services
  'Freight forwarding': ['Freight forwarding', 'माल ढुलाई', 'Khidmat kargo'],
  'Prices of several forwarders for one container.': [
    'Prices of several forwarders for one container.',
    'एक कंटेनर के लिए कई फ़ॉरवर्डरों के भाव।',
    'Harga beberapa ejen kargo untuk satu kontena.',
  ],
  'Business verification': ['Business verification', 'कंपनी की जाँच', 'Pengesahan perniagaan'],
  'Know who you trade with before you pay.': [
    'Know who you trade with before you pay.',
    'भुगतान से पहले जानें कि आप किससे व्यापार कर रहे हैं।',
    'Kenali rakan niaga anda sebelum membayar.',
  ],
  'Trade credit': ['Trade credit', 'ट्रेड क्रेडिट', 'Kredit dagangan'],
  'Pay your supplier now, the lender later.': [
    'Pay your supplier now, the lender later.',
    'आपूर्तिकर्ता को अभी, ऋणदाता को बाद में चुकाएँ।',
    'Bayar pembekal sekarang, pemberi pinjaman kemudian.',
  ],

  // FAQ for new users
  'Who can use Zoltra Global?': [
    'Who can use Zoltra Global?',
    'Zoltra Global का इस्तेमाल कौन कर सकता है?',
    'Siapa boleh menggunakan Zoltra Global?',
  ],
  'Importers, exporters, suppliers, freight forwarders, customs agents and local transporters with a registered business.': [
    'Importers, exporters, suppliers, freight forwarders, customs agents and local transporters with a registered business.',
    'आयातक, निर्यातक, आपूर्तिकर्ता, फ़्रेट फ़ॉरवर्डर, कस्टम एजेंट और स्थानीय ट्रांसपोर्टर, जिनकी कंपनी पंजीकृत हो।',
    'Pengimport, pengeksport, pembekal, ejen kargo, ejen kastam dan pengangkut tempatan dengan perniagaan berdaftar.',
  ],
  'Looking, posting and answering is free. Services such as freight and inspection show their price before you book.': [
    'Looking, posting and answering is free. Services such as freight and inspection show their price before you book.',
    'देखना, पोस्ट करना और जवाब देना मुफ़्त है। ढुलाई और जाँच जैसी सेवाओं का भाव बुक करने से पहले दिखता है।',
    'Melihat, menyiarkan dan menjawab adalah percuma. Khidmat seperti pengangkutan dan pemeriksaan menunjukkan harga sebelum anda menempah.',
  ],
  'Why do you send a code instead of asking for a password?': [
    'Why do you send a code instead of asking for a password?',
    'आप पासवर्ड के बजाय कोड क्यों भेजते हैं?',
    'Mengapa kod dihantar dan bukan kata laluan diminta?',
  ],
  'A code works once and only on your e-mail address. Nobody can guess or reuse it.': [
    'A code works once and only on your e-mail address. Nobody can guess or reuse it.',
    'कोड एक ही बार और केवल आपके ई-मेल पते पर काम करता है। कोई उसका अंदाज़ा नहीं लगा सकता, न दोबारा इस्तेमाल कर सकता है।',
    'Kod berfungsi sekali sahaja dan hanya untuk alamat e-mel anda. Tiada siapa boleh meneka atau menggunakannya semula.',
  ],
  'Can I use it for more than one business?': [
    'Can I use it for more than one business?',
    'क्या मैं इसे एक से ज़्यादा कंपनियों के लिए इस्तेमाल कर सकता हूँ?',
    'Bolehkah saya menggunakannya untuk lebih daripada satu perniagaan?',
  ],
  'Yes. After logging in you choose which business you want to work for.': [
    'Yes. After logging in you choose which business you want to work for.',
    'हाँ। लॉग इन करने के बाद चुनें कि किस कंपनी के लिए काम करना है।',
    'Ya. Selepas log masuk, anda pilih perniagaan yang ingin anda uruskan.',
  ],
  'Who sees my phone number?': ['Who sees my phone number?', 'मेरा फ़ोन नंबर कौन देखता है?', 'Siapa yang melihat nombor telefon saya?'],
  'Nobody, unless you allow it on your business page or answer a request for your contact.': [
    'Nobody, unless you allow it on your business page or answer a request for your contact.',
    'कोई नहीं, जब तक आप कंपनी के पेज पर इसकी अनुमति न दें या संपर्क के अनुरोध का जवाब न दें।',
    'Tiada sesiapa, melainkan anda membenarkannya di halaman perniagaan atau menjawab permintaan hubungan.',
  ],
  'What if the other side does not keep the agreement?': [
    'What if the other side does not keep the agreement?',
    'अगर दूसरा पक्ष सौदे पर कायम न रहे तो?',
    'Bagaimana jika pihak satu lagi tidak mematuhi persetujuan?',
  ],
  'Open a dispute from the order. Our team looks at the documents and talks to both sides.': [
    'Open a dispute from the order. Our team looks at the documents and talks to both sides.',
    'ऑर्डर से विवाद दर्ज करें। हमारी टीम दस्तावेज़ देखती है और दोनों पक्षों से बात करती है।',
    'Buat aduan daripada pesanan. Pasukan kami menyemak dokumen dan berbincang dengan kedua-dua pihak.',
  ],

  // The page about the platform
  'About Zoltra Global': ['About Zoltra Global', 'Zoltra Global के बारे में', 'Tentang Zoltra Global'],
  'We help small and mid-sized businesses to trade across borders with people they have not met.': [
    'We help small and mid-sized businesses to trade across borders with people they have not met.',
    'हम छोटी और मझोली कंपनियों को दूसरे देशों के अनजान साझेदारों से व्यापार करने में मदद करते हैं।',
    'Kami membantu perniagaan kecil dan sederhana berdagang rentas sempadan dengan pihak yang belum mereka temui.',
  ],
  Partners: ['Partners', 'साझेदार', 'Rakan niaga'],
  'Find businesses that deal in your goods.': [
    'Find businesses that deal in your goods.',
    'अपने माल का व्यापार करने वाली कंपनियाँ खोजें।',
    'Cari perniagaan yang mendagangkan barang anda.',
  ],
  Orders: ['Orders', 'ऑर्डर', 'Pesanan'],
  'Agree, ship and pay with one set of documents.': [
    'Agree, ship and pay with one set of documents.',
    'एक ही दस्तावेज़ों से सौदा, शिपिंग और भुगतान।',
    'Persetujui, hantar dan bayar dengan satu set dokumen.',
  ],
  Money: ['Money', 'पैसा', 'Wang'],
  'A wallet for trade, and credit when you need it.': [
    'A wallet for trade, and credit when you need it.',
    'व्यापार के लिए वॉलेट, और ज़रूरत पर क्रेडिट।',
    'Dompet untuk dagangan, dan kredit apabila anda memerlukannya.',
  ],

  // Reasons to trade with Silver businesses
  'Trade with Silver businesses': ['Trade with Silver businesses', 'सिल्वर कंपनियों से व्यापार करें', 'Berdagang dengan perniagaan Silver'],
  'Their documents are checked, and they answer within two days on average.': [
    'Their documents are checked, and they answer within two days on average.',
    'उनके दस्तावेज़ जाँचे हुए हैं, और वे औसतन दो दिन में जवाब देती हैं।',
    'Dokumen mereka telah disemak, dan mereka menjawab dalam dua hari secara purata.',
  ],
  'See their offers first': ['See their offers first', 'पहले उनके उत्पाद देखें', 'Lihat tawaran mereka dahulu'],
  'The Silver list shows only their offers.': [
    'The Silver list shows only their offers.',
    'सिल्वर सूची में केवल वही दिखते हैं।',
    'Senarai Silver hanya memaparkan tawaran mereka.',
  ],
  'Connect without waiting': ['Connect without waiting', 'बिना इंतज़ार जुड़ें', 'Terhubung tanpa menunggu'],
  'Silver businesses can write to each other at once.': [
    'Silver businesses can write to each other at once.',
    'सिल्वर कंपनियाँ एक-दूसरे को तुरंत लिख सकती हैं।',
    'Perniagaan Silver boleh terus menulis antara satu sama lain.',
  ],
  'Larger quantities': ['Larger quantities', 'ज़्यादा मात्रा', 'Kuantiti lebih besar'],
  'Half of these requirements are for more than one container.': [
    'Half of these requirements are for more than one container.',
    'इनमें से आधी ज़रूरतें एक से ज़्यादा कंटेनर की हैं।',
    'Separuh daripada keperluan ini melebihi satu kontena.',
  ],
  'Paid on time': ['Paid on time', 'समय पर भुगतान', 'Dibayar tepat pada masanya'],
  'Most of them pay through the platform.': [
    'Most of them pay through the platform.',
    'इनमें से ज़्यादातर प्लेटफ़ॉर्म से ही भुगतान करते हैं।',
    'Kebanyakan mereka membayar melalui platform.',
  ],
  // Tutorial videos
  'How freight forwarding works': ['How freight forwarding works', 'माल ढुलाई कैसे काम करती है', 'Cara khidmat kargo berfungsi'],
  'From your door to the other port, explained in one minute.': [
    'From your door to the other port, explained in one minute.',
    'आपके दरवाज़े से दूसरे बंदरगाह तक, एक मिनट में समझें।',
    'Dari pintu anda ke pelabuhan sana, dijelaskan dalam seminit.',
  ],
  'How a business is verified': ['How a business is verified', 'कंपनी की जाँच कैसे होती है', 'Cara perniagaan disahkan'],
  'What we check, and what your partner sees.': [
    'What we check, and what your partner sees.',
    'हम क्या जाँचते हैं, और आपके साझेदार को क्या दिखता है।',
    'Apa yang kami semak, dan apa yang dilihat rakan niaga anda.',
  ],
  'Which documents you need and why.': [
    'Which documents you need and why.',
    'कौन-से दस्तावेज़ चाहिए और क्यों।',
    'Dokumen yang anda perlukan dan sebabnya.',
  ],
  'Write a post that is read': ['Write a post that is read', 'ऐसी पोस्ट लिखें जो पढ़ी जाए', 'Tulis siaran yang dibaca orang'],
  'Say what you have, how much, and from when.': [
    'Say what you have, how much, and from when.',
    'बताएँ कि आपके पास क्या है, कितना है और कब से।',
    'Nyatakan apa yang anda ada, berapa banyak, dan sejak bila.',
  ],
} satisfies Words;
