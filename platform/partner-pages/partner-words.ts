import type { Translations, Words } from '@app/records/lists';
import core from '../../src/words/core';
import papers from '../../src/words/lender-papers';
import orders from '../../src/words/orders';
import refusals from '../../src/words/server';
import refusalsOfMoney from '../../src/words/server-money';
import start from '../../src/words/start';
import ui from '../../src/words/ui';
import { type Call, languageOf } from '../endpoint';
import { LANGUAGE_CODES } from '../words';

/** The texts that partner pages share with the app, and the refusals of the services. */
const SHARED_TEXTS = { ...core, ...papers, ...orders, ...refusals, ...refusalsOfMoney, ...start, ...ui };
/** The texts that only partner pages have, in Hindi and Malay. */
const PARTNER_TEXTS = {
  // Consent to an order
  'We have read this order. Until it is paid, its amount lowers what we can borrow. We agree that the lender pays the seller if we have not paid by the due date, and that we then owe the amount to the lender, in rupees, to be repaid within 30 days. What we repay late costs {rate}% a month.':
    [
      'हमने यह ऑर्डर पढ़ लिया है। जब तक इसका भुगतान नहीं होता, हम इतनी राशि कम उधार ले सकते हैं। हम सहमत हैं कि अगर हमने आखिरी तारीख तक भुगतान नहीं किया, तो ऋणदाता विक्रेता को भुगतान करेगा, और फिर हमें यह राशि 30 दिन के अंदर ऋणदाता को रुपये में चुकानी होगी। जो रकम हम देर से चुकाते हैं, उस पर हर महीने {rate}% लगता है।',
      'Kami telah membaca pesanan ini. Sehingga ia dibayar, jumlah yang boleh kami pinjam berkurang sebanyak amaunnya. Kami bersetuju bahawa pemberi pinjaman membayar penjual jika kami belum membayar pada tarikh akhir, dan kami kemudian berhutang amaun itu kepada pemberi pinjaman, dalam rupee, untuk dibayar balik dalam masa 30 hari. Amaun yang kami bayar balik lewat dikenakan {rate}% sebulan.',
    ],
  // Trades
  'Open the certificate of origin': ['सर्टिफ़िकेट ऑफ़ ओरिजिन खोलें', 'Buka sijil asal'],
  'Orders and chats': ['ऑर्डर और चैट', 'Pesanan dan sembang'],
  'Your message': ['आपका संदेश', 'Mesej anda'],
  'Show older orders': ['पुराने ऑर्डर दिखाएँ', 'Tunjukkan pesanan lama'],
  'Follow the shipment': ['शिपमेंट ट्रैक करें', 'Jejaki penghantaran'],
  'To my loans': ['मेरे लोन पर जाएँ', 'Ke pinjaman saya'],
  'Finish the loan order': ['लोन ऑर्डर पूरा करें', 'Selesaikan pesanan pinjaman'],
  'Save my list of trades': ['मेरे व्यापार की सूची सहेजें', 'Simpan senarai dagangan saya'],
  'Save this chat': ['यह चैट सहेजें', 'Simpan sembang ini'],
  'An order waits for the answer of {name}': ['एक ऑर्डर को {name} के जवाब का इंतज़ार है', 'Satu pesanan menunggu jawapan {name}'],
  'Loan chat of {name}': ['{name} की लोन चैट', 'Sembang pinjaman {name}'],
  'Chat of {name} with {manager}': ['{manager} के साथ {name} की चैट', 'Sembang {name} dengan {manager}'],
  'Hello, how can I help you with your trades?': [
    'नमस्ते, आपके व्यापार में मैं कैसे मदद करूँ?',
    'Helo, bagaimana saya boleh membantu urusan dagangan anda?',
  ],
  'This chat is about loan {number}. We answer you here.': [
    'यह चैट लोन {number} के बारे में है। हम आपको यहीं जवाब देंगे।',
    'Sembang ini tentang pinjaman {number}. Kami menjawab anda di sini.',
  ],
  'your account manager': ['आपके अकाउंट मैनेजर', 'pengurus akaun anda'],
  'your business': ['आपकी कंपनी', 'perniagaan anda'],
  'You are logged out': ['आप लॉग आउट हो चुके हैं', 'Anda telah log keluar'],

  // Shipment
  'Your shipments': ['आपके शिपमेंट', 'Penghantaran anda'],
  'Arrives by {day}': ['{day} तक पहुँचेगा', 'Tiba selewat-lewatnya {day}'],
  'Nothing is on its way now. Goods show here once their bill of lading is with the order.': [
    'अभी कोई माल रास्ते में नहीं है। ऑर्डर में बिल ऑफ़ लेडिंग जुड़ते ही माल यहाँ दिखेगा।',
    'Tiada barang dalam perjalanan sekarang. Barang dipaparkan di sini sebaik sahaja bil muatannya ada pada pesanan.',
  ],

  // News
  News: ['समाचार', 'Berita'],
  'Turmeric prices rise after late rain': ['देर से हुई बारिश के बाद हल्दी महँगी', 'Harga kunyit naik selepas hujan lewat'],
  'Erode, today': ['ईरोड, आज', 'Erode, hari ini'],
  'Jebel Ali opens a second gate for food containers': [
    'जेबेल अली में खाद्य कंटेनरों के लिए दूसरा गेट खुला',
    'Jebel Ali membuka pintu kedua untuk kontena makanan',
  ],
  'Dubai, yesterday': ['दुबई, कल', 'Dubai, semalam'],
  'New residue limits for pepper from January': ['जनवरी से काली मिर्च में अवशेष की नई सीमाएँ', 'Had residu baharu untuk lada mulai Januari'],
  'Hamburg, two days ago': ['हैम्बर्ग, दो दिन पहले', 'Hamburg, dua hari lalu'],
  'Cashew harvest in Vietnam expected early': ['वियतनाम में काजू की फ़सल जल्दी आने की उम्मीद', 'Tuaian gajus di Vietnam dijangka awal'],
  'Đồng Xoài, last week': ['डोंग ज़ोआई, पिछले हफ़्ते', 'Đồng Xoài, minggu lepas'],

  // Funding
  'Apply for funding': ['फ़ंडिंग के लिए आवेदन करें', 'Mohon pembiayaan'],
  'Waiting for the app': ['ऐप का इंतज़ार', 'Menunggu aplikasi'],
  'Your business data are filled in. Check them and send the application.': [
    'आपकी कंपनी की जानकारी भर दी गई है। उसे जाँचें और आवेदन भेजें।',
    'Maklumat perniagaan anda telah diisi. Semak dan hantar permohonan.',
  ],
  'Send application': ['आवेदन भेजें', 'Hantar permohonan'],
  'Finish later': ['बाद में पूरा करें', 'Selesaikan kemudian'],

  // Consent to a document
  Invoice: ['इनवॉइस', 'Invois'],
  'You don’t agree?': ['सहमत नहीं हैं?', 'Anda tidak bersetuju?'],
  'You can reject the change on the page of the order.': [
    'आप ऑर्डर के पेज पर इस बदलाव को अस्वीकार कर सकते हैं।',
    'Anda boleh menolak perubahan ini di halaman pesanan.',
  ],
  'Write to the seller. This only counts once you accept it.': [
    'विक्रेता को लिखें। यह तभी गिना जाएगा, जब आप इसे स्वीकार करेंगे।',
    'Tulis kepada penjual. Ini hanya dikira selepas anda menerimanya.',
  ],
  'Taken off the price': ['कीमत में से घटाया गया', 'Ditolak daripada harga'],
  'Terms and conditions': ['नियम और शर्तें', 'Terma dan syarat'],
  'Who we are.': ['हम कौन हैं।', 'Siapa kami.'],
  'Zoltra Global is run by Tovalo. It brings businesses together; the contracts are between them.': [
    'Zoltra Global को Tovalo चलाती है। यह कंपनियों को मिलाता है; अनुबंध उन्हीं के बीच होते हैं।',
    'Zoltra Global dikendalikan oleh Tovalo. Ia menemukan perniagaan; kontrak adalah antara mereka.',
  ],
  'Your account.': ['आपका खाता।', 'Akaun anda.'],
  'You act for a registered business and keep your codes to yourself.': [
    'आप एक पंजीकृत कंपनी की ओर से काम करते हैं और अपने कोड किसी को नहीं बताते।',
    'Anda bertindak bagi pihak perniagaan berdaftar dan merahsiakan kod anda.',
  ],
  'What you post.': ['आप जो पोस्ट करते हैं।', 'Apa yang anda siarkan.'],
  'Goods, prices and documents must be true, and the goods must be allowed in both countries.': [
    'माल, भाव और दस्तावेज़ सही होने चाहिए, और माल दोनों देशों में मान्य होना चाहिए।',
    'Barang, harga dan dokumen mestilah benar, dan barang itu mesti dibenarkan di kedua-dua negara.',
  ],
  'Payments.': ['भुगतान।', 'Bayaran.'],
  'Money in the wallet belongs to your business and is held at a partner bank.': [
    'वॉलेट का पैसा आपकी कंपनी का है और एक साझेदार बैंक में रहता है।',
    'Wang dalam dompet milik perniagaan anda dan disimpan di bank rakan kongsi.',
  ],
  'Credit.': ['क्रेडिट।', 'Kredit.'],
  'A lender decides on it. What it costs stands in the agreement that you sign.': [
    'इसका फ़ैसला ऋणदाता करता है। इसकी लागत उस एग्रीमेंट में लिखी है जिस पर आप हस्ताक्षर करते हैं।',
    'Pemberi pinjaman yang menentukannya. Kosnya dinyatakan dalam perjanjian yang anda tandatangani.',
  ],
  'Other people’s data.': ['दूसरों की जानकारी।', 'Data orang lain.'],
  'Contacts that you open here are for trading with them, not for advertising lists.': [
    'यहाँ खोले गए संपर्क उनके साथ व्यापार के लिए हैं, विज्ञापन की सूचियों के लिए नहीं।',
    'Maklumat hubungan yang anda buka di sini adalah untuk berdagang dengan mereka, bukan untuk senarai iklan.',
  ],
  'When something goes wrong.': ['जब कुछ गड़बड़ हो।', 'Apabila berlaku masalah.'],
  'Open a dispute within the time that the order names. We help both sides to settle it.': [
    'ऑर्डर में बताए समय के भीतर विवाद दर्ज करें। हम दोनों पक्षों को इसे सुलझाने में मदद करते हैं।',
    'Buat aduan dalam tempoh yang dinyatakan dalam pesanan. Kami membantu kedua-dua pihak menyelesaikannya.',
  ],
  'Ending it.': ['खाता बंद करना।', 'Menutup akaun.'],
  'You can close your account at any time. Open orders and debts stay.': [
    'आप अपना खाता कभी भी बंद कर सकते हैं। खुले ऑर्डर और बकाया बने रहते हैं।',
    'Anda boleh menutup akaun pada bila-bila masa. Pesanan terbuka dan hutang kekal.',
  ],
  'New: {name}': ['नया: {name}', 'Baharu: {name}'],
  'Accept the order for {total}': ['{total} का ऑर्डर स्वीकार करें', 'Terima pesanan {total}'],
  'Accept {sum}': ['{sum} स्वीकार करें', 'Terima {sum}'],
  'The code that we sent to your phone': ['वह कोड जो हमने आपके फ़ोन पर भेजा', 'Kod yang kami hantar ke telefon anda'],
  Accept: ['स्वीकार करें', 'Terima'],
  'Payment guarantee': ['भुगतान गारंटी', 'Jaminan bayaran'],
  'The due date is over, so the lender pays this at once. You then owe it to the lender.': [
    'आखिरी तारीख निकल चुकी है, इसलिए ऋणदाता इसे तुरंत चुकाता है। फिर यह राशि आपको ऋणदाता को देनी होगी।',
    'Tarikh akhir sudah berlalu, jadi pemberi pinjaman membayarnya serta-merta. Selepas itu anda berhutang kepada pemberi pinjaman.',
  ],
  'If you have not paid this by the due date, the lender pays it. You then owe it to the lender.': [
    'अगर आपने आखिरी तारीख तक इसका भुगतान नहीं किया, तो ऋणदाता इसे चुकाता है। फिर यह राशि आपको ऋणदाता को देनी होगी।',
    'Jika anda belum membayarnya pada tarikh akhir, pemberi pinjaman membayarnya. Selepas itu anda berhutang kepada pemberi pinjaman.',
  ],
  'If the buyer has not paid by then, the lender pays you.': [
    'अगर खरीदार ने तब तक भुगतान नहीं किया, तो ऋणदाता आपको भुगतान करता है।',
    'Jika pembeli belum membayar menjelang tarikh itu, pemberi pinjaman membayar anda.',
  ],
  'Save this document': ['यह दस्तावेज़ सहेजें', 'Simpan dokumen ini'],
  'Save the order': ['ऑर्डर सहेजें', 'Simpan pesanan'],
  'Save the invoice': ['इनवॉइस सहेजें', 'Simpan invois'],
  'The connection dropped. Please try again.': ['कनेक्शन टूट गया। कृपया फिर से कोशिश करें।', 'Sambungan terputus. Sila cuba lagi.'],

  // Invitation
  'Invite somebody': ['किसी को आमंत्रित करें', 'Jemput seseorang'],
  'Only for people who work for {name}. After logging in with this address they see its orders and bank accounts, and trade in its name.': [
    'केवल {name} में काम करने वालों के लिए। इस पते से लॉग इन करने के बाद वे उसके ऑर्डर और बैंक खाते देखते हैं और उसके नाम से व्यापार करते हैं।',
    'Hanya untuk orang yang bekerja untuk {name}. Selepas log masuk dengan alamat ini, mereka melihat pesanan dan akaun banknya, dan berdagang atas namanya.',
  ],
  'Send invitation': ['आमंत्रण भेजें', 'Hantar jemputan'],

  // Bank statement, identity
  'Your bank statement': ['आपका बैंक स्टेटमेंट', 'Penyata bank anda'],
  'The last six months of your main account.': ['आपके मुख्य खाते के पिछले छह महीने।', 'Enam bulan terakhir akaun utama anda.'],
  'Send the statement': ['स्टेटमेंट भेजें', 'Hantar penyata'],
  'Send something unreadable': ['ऐसा कुछ भेजें जो पढ़ा न जा सके', 'Hantar sesuatu yang tidak dapat dibaca'],
  'Identity check': ['पहचान की जाँच', 'Semakan identiti'],
  '{name}, show your passport and your face.': ['{name}, अपना पासपोर्ट और चेहरा दिखाएँ।', '{name}, tunjukkan pasport dan wajah anda.'],
  Pass: ['सफल', 'Lulus'],
  Fail: ['असफल', 'Gagal'],
  'Thank you. You can go back to the app now.': [
    'धन्यवाद। अब आप ऐप पर लौट सकते हैं।',
    'Terima kasih. Anda boleh kembali ke aplikasi sekarang.',
  ],
  'We could not recognise you. You can go back to the app now.': [
    'हम आपको पहचान नहीं पाए। अब आप ऐप पर लौट सकते हैं।',
    'Kami tidak dapat mengenali anda. Anda boleh kembali ke aplikasi sekarang.',
  ],

  // Payment and signature
  Pay: ['भुगतान करें', 'Bayar'],
  'You pay {name}': ['आप {name} को भुगतान कर रहे हैं', 'Anda membayar {name}'],
  'Pay, the bank confirms later': ['भुगतान करें, बैंक बाद में पुष्टि करेगा', 'Bayar, bank mengesahkan kemudian'],
  'Sign with a code': ['कोड से हस्ताक्षर करें', 'Tandatangan dengan kod'],
  Sign: ['हस्ताक्षर करें', 'Tandatangan'],
  'Let it fail': ['असफल होने दें', 'Biarkan gagal'],
  'Loan agreement': ['लोन एग्रीमेंट', 'Perjanjian pinjaman'],
  'A credit line of {limit} from Verdalis Capital. You owe only what the lender has paid for you. What you repay late costs {rate}% a month.':
    [
      'Verdalis Capital से {limit} की क्रेडिट लाइन। आप पर केवल वही बकाया होता है जो ऋणदाता ने आपके लिए चुकाया है। देर से चुकाई गई रकम पर हर महीने {rate}% लगता है।',
      'Talian kredit {limit} daripada Verdalis Capital. Anda hanya berhutang apa yang dibayar oleh pemberi pinjaman untuk anda. Amaun yang dibayar balik lewat dikenakan {rate}% sebulan.',
    ],
  'You repay in the app by the due date. What is late the lender may collect, at most {limit}, from your business account.': [
    'आप आखिरी तारीख तक ऐप में चुकाते हैं। देर होने पर ऋणदाता वह राशि, अधिकतम {limit}, आपकी कंपनी के खाते से ले सकता है।',
    'Anda membayar balik dalam aplikasi selewat-lewatnya pada tarikh akhir. Yang lewat boleh dikutip oleh pemberi pinjaman, paling banyak {limit}, daripada akaun perniagaan anda.',
  ],
  'You can go back to the app now.': ['अब आप ऐप पर लौट सकते हैं।', 'Anda boleh kembali ke aplikasi sekarang.'],
  'Back to the app': ['ऐप पर वापस जाएँ', 'Kembali ke aplikasi'],
  'Signed already. Back to the app': ['हस्ताक्षर हो चुके हैं। ऐप पर वापस जाएँ', 'Sudah ditandatangani. Kembali ke aplikasi'],
  'This document does not exist.': ['यह दस्तावेज़ मौजूद नहीं है।', 'Dokumen ini tidak wujud.'],
  'This link no longer works. Please ask for a new one in the app.': [
    'यह लिंक अब काम नहीं करता। कृपया ऐप में नया लिंक माँगें।',
    'Pautan ini tidak lagi berfungsi. Sila minta yang baharu dalam aplikasi.',
  ],

  // Documents for a lender
  'A photo of your business address': ['आपकी कंपनी के पते की फ़ोटो', 'Gambar alamat perniagaan anda'],
  'Video call with your lender': ['आपके ऋणदाता के साथ वीडियो कॉल', 'Panggilan video dengan pemberi pinjaman anda'],
  'Keep your PAN card at hand.': ['अपना पैन कार्ड पास रखें।', 'Sediakan kad PAN anda.'],
  'Finish the call': ['कॉल पूरी करें', 'Tamatkan panggilan'],

  // Others
  'Zoltra Global on the web': ['वेब पर Zoltra Global', 'Zoltra Global di web'],
  'Log in here with the same e-mail address.': ['यहाँ उसी ई-मेल पते से लॉग इन करें।', 'Log masuk di sini dengan alamat e-mel yang sama.'],
  'Book a call': ['कॉल का समय चुनें', 'Tempah panggilan'],
  'Choose a time. We call the number of your business.': [
    'समय चुनें। हम आपकी कंपनी के नंबर पर कॉल करेंगे।',
    'Pilih masa. Kami akan menghubungi nombor perniagaan anda.',
  ],
  'Tomorrow, 10:00 AM': ['कल, सुबह 10:00', 'Esok, 10:00 PG'],
  'Tomorrow, 03:30 PM': ['कल, दोपहर 03:30', 'Esok, 03:30 PTG'],
} satisfies Translations;

export type PartnerText = keyof typeof SHARED_TEXTS | keyof typeof PARTNER_TEXTS;

const texts: [key: string, text: readonly string[]][] = [
  ...Object.entries<Words[string]>(SHARED_TEXTS),
  ...Object.entries(PARTNER_TEXTS).map(([english, others]): [string, string[]] => [english, [english, ...others]]),
];
const WORDS = Object.fromEntries(
  LANGUAGE_CODES.map((language, i) => [language, Object.fromEntries(texts.map(([key, text]) => [key, text[i]]))]),
);

/** All texts in the language of the request. */
export const wordsFor = (call: Pick<Call, 'headers' | 'query'>): Record<string, string> => WORDS[languageOf(call)];
/** Translates a text and fills in its values. Pages get this function as source code, so it can't use anything from outside. */
export const createTranslator =
  (words: Record<string, string>) =>
  (text: PartnerText, values: object = {}): string =>
    Object.entries(values).reduce((filled, [name, value]) => filled.replace(`{${name}}`, () => String(value)), words[text] ?? text);
export type Translator = ReturnType<typeof createTranslator>;
export const translatorFor = (call: Pick<Call, 'headers' | 'query'>): Translator => createTranslator(wordsFor(call));
