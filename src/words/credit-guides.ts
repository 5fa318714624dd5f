import type { Words } from '@app/records/lists';

/** What the platform says about the credit line: what it brings, how an application goes, and how loans are repaid. */
export default {
  'Payment guarantee': ['Payment guarantee', 'भुगतान गारंटी', 'Jaminan bayaran'],
  'A limit for your trade': ['A limit for your trade', 'आपके व्यापार के लिए क्रेडिट लिमिट', 'Had kredit untuk dagangan anda'],
  'Sellers ship without an advance, because a lender stands behind you.': [
    'Sellers ship without an advance, because a lender stands behind you.',
    'विक्रेता बिना एडवांस माल भेजते हैं, क्योंकि ऋणदाता आपके साथ है।',
    'Penjual menghantar tanpa pendahuluan kerana pemberi pinjaman menyokong anda.',
  ],
  'Pay after 30, 60 or 90 days': ['Pay after 30, 60 or 90 days', '30, 60 या 90 दिन बाद चुकाएँ', 'Bayar selepas 30, 60 atau 90 hari'],
  'Sell the goods first.': ['Sell the goods first.', 'पहले माल बेचें।', 'Jual barang dahulu.'],
  'Buy more with the same money': ['Buy more with the same money', 'उतने ही पैसे में ज़्यादा खरीदें', 'Beli lebih banyak dengan wang yang sama'],
  'The lender pays your supplier, you pay the lender later.': [
    'The lender pays your supplier, you pay the lender later.',
    'ऋणदाता आपके सप्लायर को भुगतान करता है, आप ऋणदाता को बाद में चुकाते हैं।',
    'Pemberi pinjaman membayar pembekal anda, anda membayar pemberi pinjaman kemudian.',
  ],
  'One application': ['One application', 'एक ही आवेदन', 'Satu permohonan'],
  'Use the limit for any order that the seller confirms.': [
    'Use the limit for any order that the seller confirms.',
    'विक्रेता जिस ऑर्डर की पुष्टि करे, उसके लिए लिमिट का उपयोग करें।',
    'Gunakan had untuk mana-mana pesanan yang disahkan penjual.',
  ],
  'Get paid when you ship': ['Get paid when you ship', 'माल भेजते ही भुगतान पाएँ', 'Terima bayaran apabila anda menghantar'],
  'Orders with a guarantee are paid even when the buyer is late.': [
    'Orders with a guarantee are paid even when the buyer is late.',
    'खरीदार देर करे, तब भी गारंटी वाले ऑर्डर का भुगतान होता है।',
    'Pesanan berjaminan dibayar walaupun pembeli lewat.',
  ],
  'Offer better terms': ['Offer better terms', 'बेहतर शर्तें दें', 'Tawarkan syarat lebih baik'],
  'Buyers choose sellers who let them pay later.': [
    'Buyers choose sellers who let them pay later.',
    'खरीदार उन विक्रेताओं को चुनते हैं जो बाद में भुगतान करने देते हैं।',
    'Pembeli memilih penjual yang membenarkan bayaran kemudian.',
  ],

  'Choose what you need the limit for': [
    'Choose what you need the limit for',
    'चुनें कि लिमिट किसलिए चाहिए',
    'Pilih tujuan had yang anda perlukan',
  ],
  'You can use it for several orders until it is used up.': [
    'You can use it for several orders until it is used up.',
    'लिमिट पूरी होने तक आप इसे कई ऑर्डर के लिए उपयोग कर सकते हैं।',
    'Anda boleh menggunakannya untuk beberapa pesanan sehingga habis.',
  ],
  Guarantee: ['Guarantee', 'गारंटी', 'Jaminan'],
  'The lender pays only if you do not. It costs least.': [
    'The lender pays only if you do not. It costs least.',
    'ऋणदाता तभी भुगतान करता है जब आप न करें। यह सबसे सस्ता है।',
    'Pemberi pinjaman membayar hanya jika anda tidak membayar. Kosnya paling rendah.',
  ],
  'Purchase credit': ['Purchase credit', 'खरीद के लिए क्रेडिट', 'Kredit pembelian'],
  'The lender pays the seller at once, and you repay later.': [
    'The lender pays the seller at once, and you repay later.',
    'ऋणदाता विक्रेता को तुरंत भुगतान करता है, और आप बाद में चुकाते हैं।',
    'Pemberi pinjaman membayar penjual serta-merta, dan anda membayar balik kemudian.',
  ],

  'The lender has said no for now': ['The lender has said no for now', 'ऋणदाता ने अभी मना किया है', 'Pemberi pinjaman menolak buat masa ini'],
  'This is about the numbers in your documents, not about your business as a partner.': [
    'This is about the numbers in your documents, not about your business as a partner.',
    'यह आपके दस्तावेज़ों के आँकड़ों के बारे में है, पार्टनर के रूप में आपकी कंपनी के बारे में नहीं।',
    'Ini tentang angka dalam dokumen anda, bukan tentang perniagaan anda sebagai rakan niaga.',
  ],
  'Apply again in three months': ['Apply again in three months', 'तीन महीने बाद फिर आवेदन करें', 'Mohon semula dalam tiga bulan'],
  'With newer bank statements the answer can be another one.': [
    'With newer bank statements the answer can be another one.',
    'नए बैंक स्टेटमेंट के साथ जवाब अलग हो सकता है।',
    'Dengan penyata bank yang lebih baharu, jawapannya mungkin berbeza.',
  ],
  'Trade on': ['Trade on', 'व्यापार जारी रखें', 'Teruskan berniaga'],
  'Everything else in the app works as before.': [
    'Everything else in the app works as before.',
    'ऐप में बाकी सब पहले जैसा चलता है।',
    'Semua yang lain dalam aplikasi berfungsi seperti biasa.',
  ],
  'Write to us if you think that a document was read wrongly.': [
    'Write to us if you think that a document was read wrongly.',
    'अगर आपको लगता है कि कोई दस्तावेज़ गलत पढ़ा गया, तो हमें लिखें।',
    'Tulis kepada kami jika anda rasa dokumen tersalah baca.',
  ],

  'Your documents are with the lender': [
    'Your documents are with the lender',
    'आपके दस्तावेज़ ऋणदाता के पास हैं',
    'Dokumen anda ada pada pemberi pinjaman',
  ],
  'Thank you. The first answer comes within two working days.': [
    'Thank you. The first answer comes within two working days.',
    'धन्यवाद। पहला जवाब दो कामकाजी दिनों में आएगा।',
    'Terima kasih. Jawapan pertama tiba dalam dua hari bekerja.',
  ],
  'What happens next': ['What happens next', 'आगे क्या होगा', 'Apa yang berlaku seterusnya'],
  'You don’t have to do anything now.': [
    'You don’t have to do anything now.',
    'अभी आपको कुछ नहीं करना है।',
    'Anda tidak perlu berbuat apa-apa sekarang.',
  ],
  'The lender reads your documents': [
    'The lender reads your documents',
    'ऋणदाता आपके दस्तावेज़ पढ़ता है',
    'Pemberi pinjaman membaca dokumen anda',
  ],
  'Two to three working days.': ['Two to three working days.', 'दो से तीन कामकाजी दिन।', 'Dua hingga tiga hari bekerja.'],
  'We call you if something is missing': [
    'We call you if something is missing',
    'कुछ कमी हो तो हम आपको कॉल करेंगे',
    'Kami menghubungi anda jika ada yang kurang',
  ],
  'From the number below.': ['From the number below.', 'नीचे दिए नंबर से।', 'Daripada nombor di bawah.'],
  'You see your limit': ['You see your limit', 'आपको अपनी लिमिट दिखेगी', 'Anda melihat had anda'],
  'Then you sign the agreement and set up the repayment in the app.': [
    'Then you sign the agreement and set up the repayment in the app.',
    'फिर आप ऐप में एग्रीमेंट पर हस्ताक्षर करते हैं और चुकाने का तरीका तय करते हैं।',
    'Kemudian anda menandatangani perjanjian dan menetapkan bayaran balik dalam aplikasi.',
  ],
  'Two working days at most. You don’t have to do anything.': [
    'Two working days at most. You don’t have to do anything.',
    'ज़्यादा से ज़्यादा दो कामकाजी दिन। आपको कुछ नहीं करना है।',
    'Paling lama dua hari bekerja. Anda tidak perlu berbuat apa-apa.',
  ],
  'Look at the remarks beside the documents and send them again.': [
    'Look at the remarks beside the documents and send them again.',
    'दस्तावेज़ों के पास दी गई टिप्पणियाँ देखें और उन्हें फिर भेजें।',
    'Lihat catatan di sebelah dokumen dan hantar semula.',
  ],
  'Start it when you have your documents at hand.': [
    'Start it when you have your documents at hand.',
    'जब दस्तावेज़ पास हों, तब शुरू करें।',
    'Mulakan apabila dokumen anda sudah sedia.',
  ],

  'Open the loan': ['Open the loan', 'लोन खोलें', 'Buka pinjaman'],
  'The amount due today stands on top.': [
    'The amount due today stands on top.',
    'आज की देय राशि सबसे ऊपर दिखती है।',
    'Amaun yang perlu dibayar hari ini ada di atas.',
  ],
  'Choose all or a part': ['Choose all or a part', 'पूरा या कुछ हिस्सा चुनें', 'Pilih semua atau sebahagian'],
  'A part lowers the interest from today.': [
    'A part lowers the interest from today.',
    'कुछ हिस्सा चुकाने से आज से ब्याज घट जाता है।',
    'Sebahagian bayaran mengurangkan faedah mulai hari ini.',
  ],
  'Confirm with a code': ['Confirm with a code', 'कोड से पुष्टि करें', 'Sahkan dengan kod'],
  'We send it to your phone.': ['We send it to your phone.', 'हम इसे आपके फ़ोन पर भेजते हैं।', 'Kami menghantarnya ke telefon anda.'],

  'Credit for your trade': ['Credit for your trade', 'आपके व्यापार के लिए क्रेडिट', 'Kredit untuk dagangan anda'],
  'With licensed lenders, on your confirmed orders.': [
    'With licensed lenders, on your confirmed orders.',
    'लाइसेंस वाले ऋणदाताओं से, आपके पक्के ऑर्डर पर।',
    'Dengan pemberi pinjaman berlesen, atas pesanan anda yang disahkan.',
  ],
  'With a licensed funding partner.': [
    'With a licensed funding partner.',
    'लाइसेंस वाले फ़ंडिंग पार्टनर के साथ।',
    'Dengan rakan pembiayaan berlesen.',
  ],
  'A limit that stays': ['A limit that stays', 'बनी रहने वाली लिमिट', 'Had yang kekal'],
  'Use it, repay it, use it again.': [
    'Use it, repay it, use it again.',
    'उपयोग करें, चुकाएँ, फिर उपयोग करें।',
    'Guna, bayar balik, guna semula.',
  ],
  'No paper': ['No paper', 'कोई कागज़ नहीं', 'Tanpa kertas'],
  'Everything is signed on the phone.': [
    'Everything is signed on the phone.',
    'सब कुछ फ़ोन पर ही साइन होता है।',
    'Semuanya ditandatangani di telefon.',
  ],
  'Clear cost': ['Clear cost', 'साफ़ खर्च', 'Kos yang jelas'],
  'You see the whole amount before you agree.': [
    'You see the whole amount before you agree.',
    'सहमत होने से पहले आपको पूरी रकम दिखती है।',
    'Anda melihat jumlah penuh sebelum bersetuju.',
  ],
  'Apply now': ['Apply now', 'अभी आवेदन करें', 'Mohon sekarang'],
  'Get a credit line': ['Get a credit line', 'क्रेडिट लाइन पाएँ', 'Dapatkan talian kredit'],
  'From here to the first order in about a week.': [
    'From here to the first order in about a week.',
    'यहाँ से पहले ऑर्डर तक करीब एक हफ़्ता।',
    'Dari sini ke pesanan pertama dalam kira-kira seminggu.',
  ],
  'If you have not done it yet.': ['If you have not done it yet.', 'अगर अभी तक नहीं किया है।', 'Jika anda belum melakukannya.'],
  Apply: ['Apply', 'आवेदन करें', 'Mohon'],
  'Choose the product. Nothing is binding yet.': [
    'Choose the product. Nothing is binding yet.',
    'प्रॉडक्ट चुनें। अभी कुछ भी बाध्यकारी नहीं है।',
    'Pilih produk. Belum ada yang mengikat.',
  ],
  Sign: ['Sign', 'हस्ताक्षर करें', 'Tandatangan'],
  'With a code, in the app.': ['With a code, in the app.', 'ऐप में, कोड से।', 'Dengan kod, dalam aplikasi.'],
  'Use it': ['Use it', 'उपयोग करें', 'Gunakannya'],
  'Choose the guarantee when you place an order.': [
    'Choose the guarantee when you place an order.',
    'ऑर्डर देते समय गारंटी चुनें।',
    'Pilih jaminan semasa membuat pesanan.',
  ],
  Interest: ['Interest', 'ब्याज', 'Faedah'],
  '1.5 % a month': ['1.5 % a month', '1.5 % प्रति माह', '1.5 % sebulan'],
  'Processing charge': ['Processing charge', 'प्रोसेसिंग शुल्क', 'Caj pemprosesan'],
  '1 % of the amount': ['1 % of the amount', 'रकम का 1 %', '1 % daripada amaun'],
  'Overdue charge': ['Overdue charge', 'देरी का शुल्क', 'Caj lewat bayar'],
  '2 % a month': ['2 % a month', '2 % प्रति माह', '2 % sebulan'],
  'Repaying early': ['Repaying early', 'पहले चुकाना', 'Bayaran balik awal'],
  Free: ['Free', 'मुफ़्त', 'Percuma'],
} satisfies Words;
