import type { Words } from '@app/records/lists';

/** Proposals, enquiries and quotations, and the pages on which both sides decide on them. */
export default {
  proposals: ['Proposals', 'प्रस्ताव', 'Cadangan'],
  enquires: ['Enquiries', 'पूछताछ', 'Pertanyaan'],
  quotation: ['Quotation', 'कोटेशन', 'Sebut harga'],
  'your-proposal': ['Your proposal', 'आपका प्रस्ताव', 'Cadangan anda'],
  'your-enquiry': ['Your enquiry', 'आपकी पूछताछ', 'Pertanyaan anda'],
  'no-own-proposal': [
    'You have no proposal here at the moment',
    'यहाँ अभी आपका कोई प्रस्ताव नहीं है',
    'Anda tiada cadangan di sini buat masa ini',
  ],
  'no-own-enquiry': [
    'You have no enquiry here at the moment',
    'यहाँ अभी आपकी कोई पूछताछ नहीं है',
    'Anda tiada pertanyaan di sini buat masa ini',
  ],

  'Delete Demand': ['Delete requirement', 'ज़रूरत मिटाएँ', 'Padam keperluan'],
  'Are you sure, Do you want to delete this Demand? ': [
    'Are you sure you want to delete this requirement?',
    'क्या आप सचमुच यह ज़रूरत मिटाना चाहते हैं? ',
    'Adakah anda pasti mahu memadam keperluan ini? ',
  ],
  'room-for-another': [
    'You can send one as long as the requirement is open.',
    'जब तक यह ज़रूरत खुली है, आप भेज सकते हैं।',
    'Anda boleh menghantarnya selagi keperluan ini terbuka.',
  ],
  'deleting-ends-answers': [
    'What is agreed but not ordered yet will be cancelled, and we will tell everyone who answered.',
    'जो तय हुआ है पर जिसका ऑर्डर अभी नहीं दिया, वह भी खत्म हो जाएगा, और हम जवाब देने वालों को बताएँगे।',
    'Apa yang telah dipersetujui tetapi belum dipesan tamat bersamanya, dan kami memberitahu mereka yang telah menjawab.',
  ],
  'hoped-for-total': ['Expected total', 'कुल अपेक्षित राशि', 'Jumlah yang diharapkan'],
  'requirement-is-gone': ['The requirement is no longer there', 'यह ज़रूरत अब नहीं है', 'Keperluan ini sudah tiada'],
  'see-requirement': ['See the requirement', 'ज़रूरत देखें', 'Lihat keperluan'],
  'see-products': ['See products', 'उत्पाद देखें', 'Lihat produk'],
  'see-requirements': ['See requirements', 'ज़रूरतें देखें', 'Lihat keperluan'],
  'no-answers-sent': ['No proposals or enquiries yet', 'अभी कोई प्रस्ताव या पूछताछ नहीं', 'Belum ada cadangan atau pertanyaan'],
  'no-answers-sent-text': [
    'Proposals and enquiries that you send for requirements appear here.',
    'दूसरों की ज़रूरतों पर आप जो प्रस्ताव या पूछताछ भेजेंगे, वह यहाँ दिखेगी।',
    'Cadangan dan pertanyaan yang anda hantar untuk keperluan pihak lain dipaparkan di sini.',
  ],
  enquiry: ['Enquiry', 'पूछताछ', 'Pertanyaan'],
  'enquiry-failed': ['The enquiry did not load', 'पूछताछ लोड नहीं हुई', 'Pertanyaan ini tidak dapat dimuatkan'],
  'enquiries-about-products': ['Enquiries about products', 'उत्पादों के बारे में पूछताछ', 'Pertanyaan tentang produk'],
  'no-enquiries-sent': [
    'You have not asked about a product yet',
    'आपने अभी किसी उत्पाद के बारे में नहीं पूछा',
    'Anda belum bertanya tentang mana-mana produk',
  ],
  'no-enquiries-sent-text': [
    'Open a product and send an enquiry to its seller. It appears here.',
    'कोई उत्पाद खोलें और उसके विक्रेता को पूछताछ भेजें। वह यहाँ दिखेगी।',
    'Buka satu produk dan hantar pertanyaan kepada penjualnya. Ia dipaparkan di sini.',
  ],
  'enquiries-received': ['Enquiries received', 'मिली हुई पूछताछ', 'Pertanyaan masuk'],
  'no-enquiries-received': [
    'Nobody has asked about your products yet',
    'अभी किसी ने आपके उत्पादों के बारे में नहीं पूछा',
    'Belum ada sesiapa bertanya tentang produk anda',
  ],
  'no-enquiries-received-text': [
    'Enquiries about the products on your business page appear here.',
    'आपकी कंपनी के पेज के उत्पादों के बारे में पूछताछ यहाँ दिखेगी।',
    'Pertanyaan tentang produk di halaman perniagaan anda dipaparkan di sini.',
  ],
  'answer-in-chat': ['Answer in the chat', 'चैट में जवाब दें', 'Jawab dalam sembang'],

  'your-turn': ['Your turn', 'अब आपकी बारी', 'Giliran anda'],
  'waiting-for-buyer': ['Waiting for the buyer', 'खरीदार के जवाब का इंतज़ार', 'Menunggu pembeli'],
  'waiting-for-seller': ['Waiting for the seller', 'विक्रेता के जवाब का इंतज़ार', 'Menunggu penjual'],
  'accepted-order-now': ['Accepted, your turn to order', 'स्वीकार किया गया, अब आप ऑर्डर करें', 'Diterima, giliran anda memesan'],
  'accepted-buyer-orders': ['Accepted, the buyer orders next', 'स्वीकार किया गया, अब खरीदार ऑर्डर करेगा', 'Diterima, pembeli akan memesan'],
  'you-took-acceptance-back': ['You took the acceptance back', 'आपने स्वीकृति वापस ली', 'Anda menarik balik penerimaan'],
  'buyer-took-acceptance-back': ['The buyer took the acceptance back', 'खरीदार ने स्वीकृति वापस ले ली', 'Pembeli menarik balik penerimaannya'],
  'was-valid-until': ['Was valid until {date}', '{date} तक मान्य था', 'Sah sehingga {date} sahaja'],
  'units-differ': [
    'The price is per {per}, the quantity in {unit}. Choose the same unit to see the total.',
    'भाव एक {per} का है और मात्रा {unit} में है: एक ही इकाई चुनें, ताकि दोनों को कुल राशि पता रहे।',
    'Harga untuk satu {per}, kuantiti dalam {unit}: pilih unit yang sama supaya kedua-dua pihak tahu jumlahnya.',
  ],
  'accept-sum': ['Accept {sum}', '{sum} स्वीकार करें', 'Terima {sum}'],
  'accepted-sum': [
    'You accepted {sum} from {name}. The order comes next.',
    'आपने {name} का {sum} का प्रस्ताव स्वीकार किया। अब ऑर्डर करें।',
    'Anda menerima {sum} daripada {name}. Seterusnya, buat pesanan.',
  ],
  'answer-ordered': ['Ordered', 'ऑर्डर हो गया', 'Telah dipesan'],
  'answer-rejected': ['Rejected', 'अस्वीकृत', 'Ditolak'],
  'answer-cancelled': ['Withdrawn', 'वापस लिया गया', 'Ditarik balik'],

  'open-for-answers': ['Open', 'खुली है', 'Terbuka'],
  'see-business-page': ['See the business page', 'कंपनी का पेज देखें', 'Lihat halaman perniagaan'],
  'see-picture': ['See the picture', 'तस्वीर देखें', 'Lihat gambar'],
  'call-business': ['Call the business', 'कंपनी को कॉल करें', 'Telefon perniagaan ini'],
  'invite-text': [
    'Invite businesses that fit, so that the first answers come sooner.',
    'उपयुक्त कंपनियों को आमंत्रित करें, ताकि जवाब जल्दी आने लगें।',
    'Jemput perniagaan yang sesuai supaya jawapan pertama tiba lebih cepat.',
  ],
  'no-chats-here': ['No chats about this yet', 'इस बारे में अभी कोई चैट नहीं', 'Belum ada sembang tentang ini'],
  'no-chats-here-text': [
    'Chats about this requirement appear here.',
    'इस ज़रूरत के बारे में चैट यहाँ दिखेंगी।',
    'Sembang tentang keperluan ini dipaparkan di sini.',
  ],

  'proposals-by-recency': ['Newest first', 'नए पहले', 'Terbaharu dahulu'],
  'proposals-by-price': ['Lowest price first', 'सबसे कम भाव पहले', 'Harga terendah dahulu'],
  'prices-are-converted': [
    'Prices in other currencies are compared at today’s exchange rate.',
    'दूसरी करेंसी के भाव आज की विनिमय दर से मिलाए गए हैं।',
    'Harga dalam mata wang lain dibandingkan mengikut kadar pertukaran hari ini.',
  ],
  'proposals-by-delivery': ['Earliest delivery first', 'सबसे जल्दी डिलीवरी पहले', 'Penghantaran terawal dahulu'],

  message: ['Message', 'संदेश', 'Mesej'],
  'expected-price': ['Expected price', 'अपेक्षित भाव', 'Harga dijangka'],
  'valid-until': ['Valid until', 'इस तारीख तक मान्य', 'Sah sehingga'],

  'place-order': ['Place the order', 'ऑर्डर करें', 'Buat pesanan'],
  'order-step-by-step': ['Order step by step', 'एक-एक चरण में ऑर्डर करें', 'Pesan langkah demi langkah'],
  'send-quotation': ['Send a quotation', 'कोटेशन भेजें', 'Hantar sebut harga'],
  'withdraw-proposal': ['Withdraw or change', 'वापस लें या बदलें', 'Tarik balik atau ubah'],
  'withdraw-enquiry': ['Withdraw the enquiry', 'पूछताछ वापस लें', 'Tarik balik pertanyaan'],
  'withdraw-quotation': ['Withdraw the quotation', 'कोटेशन वापस लें', 'Tarik balik sebut harga'],
  'withdraw-acceptance': ['Take the acceptance back', 'स्वीकृति वापस लें', 'Tarik balik penerimaan'],
  'Delete Proposal': ['Delete proposal', 'प्रस्ताव मिटाएँ', 'Padam cadangan'],
  'Remove Proposal': ['Remove proposal', 'प्रस्ताव हटाएँ', 'Buang cadangan'],
  'Are you sure you want to remove this proposal?': [
    'Are you sure you want to remove this proposal?',
    'क्या आप सचमुच यह प्रस्ताव हटाना चाहते हैं?',
    'Adakah anda pasti mahu membuang cadangan ini?',
  ],

  'Reject all other proposals ': ['Reject all other proposals ', 'बाकी सभी प्रस्ताव अस्वीकार करें ', 'Tolak semua cadangan lain '],
  'Are you sure, do you want to reject this proposal? ': [
    'Are you sure, do you want to reject this proposal? ',
    'क्या आप सचमुच यह प्रस्ताव अस्वीकार करना चाहते हैं? ',
    'Adakah anda pasti mahu menolak cadangan ini? ',
  ],
  'rejecting-one': [
    'The seller is told. All other proposals stay as they are.',
    'विक्रेता को बताया जाएगा। बाकी प्रस्ताव वैसे ही रहेंगे।',
    'Penjual akan dimaklumkan. Semua cadangan lain kekal seperti sedia ada.',
  ],
  'Are you sure, do you want to withdraw this proposal? ': [
    'Are you sure, do you want to withdraw this proposal? ',
    'क्या आप सचमुच यह प्रस्ताव वापस लेना चाहते हैं? ',
    'Adakah anda pasti mahu menarik balik cadangan ini? ',
  ],
  'withdrawing-last-proposal': [
    'The buyer is told. You have used up your proposals for now, so you can’t send this one again yet.',
    'खरीदार को बताया जाएगा। आपके प्रस्ताव अभी पूरे हो चुके हैं, इसलिए आप इसे अभी फिर से नहीं भेज सकते।',
    'Pembeli akan dimaklumkan. Kuota cadangan anda sudah habis buat masa ini, jadi anda belum boleh menghantarnya semula.',
  ],
  'withdrawing-proposal': [
    'The buyer is told. What you wrote is kept, so that you can change it and send it again.',
    'खरीदार को बताया जाएगा। आपका लिखा हुआ रखा जाएगा, ताकि आप उसे बदलकर फिर भेज सकें।',
    'Pembeli akan dimaklumkan. Apa yang anda tulis disimpan supaya anda boleh mengubahnya dan menghantarnya semula.',
  ],
  'withdrawing-acceptance': [
    'This proposal ends with it: you can’t accept it again. The seller is told, and can send a new one.',
    'इसके साथ यह प्रस्ताव भी खत्म हो जाएगा: आप इसे दोबारा स्वीकार नहीं कर सकते। विक्रेता को बताया जाएगा, और वह नया प्रस्ताव भेज सकता है।',
    'Cadangan ini turut tamat: anda tidak boleh menerimanya lagi. Penjual akan dimaklumkan dan boleh menghantar cadangan baharu.',
  ],
  'Are you sure, do you want to withdraw this quotation? ': [
    'Are you sure, do you want to withdraw this quotation? ',
    'क्या आप सचमुच यह कोटेशन वापस लेना चाहते हैं? ',
    'Adakah anda pasti mahu menarik balik sebut harga ini? ',
  ],
  'withdrawing-quotation': [
    'The buyer is told, and the enquiry waits for a new quotation. Your other quotations stay as they are.',
    'खरीदार को बताया जाएगा, और पूछताछ नए कोटेशन का इंतज़ार करेगी। आपके बाकी कोटेशन वैसे ही रहेंगे।',
    'Pembeli akan dimaklumkan, dan pertanyaan itu menunggu sebut harga baharu. Sebut harga anda yang lain kekal seperti sedia ada.',
  ],
  'Are you sure, do you want to reject this quotation? ': [
    'Are you sure, do you want to reject this quotation? ',
    'क्या आप सचमुच यह कोटेशन अस्वीकार करना चाहते हैं? ',
    'Adakah anda pasti mahu menolak sebut harga ini? ',
  ],
  'rejecting-quotation': [
    'The seller is told. Your other enquiries stay as they are.',
    'विक्रेता को बताया जाएगा। आपकी बाकी पूछताछ वैसी ही रहेगी।',
    'Penjual akan dimaklumkan. Pertanyaan anda yang lain kekal seperti sedia ada.',
  ],
  'withdraw-enquiry-question': [
    'Do you want to withdraw this enquiry?',
    'क्या आप यह पूछताछ वापस लेना चाहते हैं?',
    'Adakah anda mahu menarik balik pertanyaan ini?',
  ],
  'withdrawing-enquiry': [
    'The seller is told, and you can send a new enquiry.',
    'विक्रेता को बताया जाएगा, और आप नई पूछताछ भेज सकते हैं।',
    'Penjual akan dimaklumkan, dan anda boleh menghantar pertanyaan baharu.',
  ],
  'Quotes Status Updated': ['Quotes Status Updated', 'स्थिति बदल गई', 'Status dikemas kini'],
  'Quotation Updated': ['Quotation Updated', 'कोटेशन बदल गया', 'Sebut harga dikemas kini'],
  'Quotation Cancelled': ['Quotation Cancelled', 'प्रस्ताव वापस ले लिया गया', 'Cadangan ditarik balik'],

  'Once closed you will not receive any enquiry for this demand.': [
    'Once closed you will not receive any enquiries for this requirement.',
    'बंद होने के बाद आपको इस ज़रूरत के लिए कोई पूछताछ नहीं मिलेगी।',
    'Setelah ditutup, anda tidak akan menerima pertanyaan untuk keperluan ini.',
  ],
  'Closed Status Successfully': ['Closed Status Successfully', 'ज़रूरत बंद हो गई', 'Keperluan telah ditutup'],
} satisfies Words;
