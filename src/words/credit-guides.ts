import type { Words } from '@app/records/lists';

/**
 * The platform's guides to the credit line: its benefits, the application, and the repayment of loans.
 * The keys are the texts that it sends.
 */
export default {
  'Payment guarantee': ['Payment guarantee', 'भुगतान गारंटी', 'Jaminan bayaran'],
  'A limit for your trade': ['A limit for your trade', 'आपके व्यापार के लिए क्रेडिट सीमा', 'Had kredit untuk dagangan anda'],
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
    'ऋणदाता आपके आपूर्तिकर्ता को भुगतान करता है, आप ऋणदाता को बाद में चुकाते हैं।',
    'Pemberi pinjaman membayar pembekal anda, anda membayar pemberi pinjaman kemudian.',
  ],
  'One application': ['One application', 'एक ही आवेदन', 'Satu permohonan'],
  'Use the limit for any order that the seller accepts.': [
    'Use the limit for any order that the seller accepts.',
    'विक्रेता जिस ऑर्डर को स्वीकार करे, उसके लिए सीमा का इस्तेमाल करें।',
    'Gunakan had untuk mana-mana pesanan yang diterima penjual.',
  ],
  'Be sure of your money': ['Be sure of your money', 'अपने पैसे को लेकर निश्चिंत रहें', 'Yakin dengan wang anda'],
  'Orders with a guarantee are paid even when the buyer is late.': [
    'Orders with a guarantee are paid even when the buyer is late.',
    'खरीदार देर करे, तब भी गारंटी वाले ऑर्डर का भुगतान होता है।',
    'Pesanan berjaminan dibayar walaupun pembeli lewat.',
  ],
  'Offer better terms': ['Offer better terms', 'बेहतर शर्तें दें', 'Tawarkan terma lebih baik'],
  'Buyers choose sellers who let them pay later.': [
    'Buyers choose sellers who let them pay later.',
    'खरीदार उन विक्रेताओं को चुनते हैं जो बाद में भुगतान करने देते हैं।',
    'Pembeli memilih penjual yang membenarkan bayaran kemudian.',
  ],

  'How the guarantee works': ['How the guarantee works', 'गारंटी कैसे काम करती है', 'Cara jaminan berfungsi'],
  'You can use it for several orders until it is used up.': [
    'You can use it for several orders until it is used up.',
    'सीमा पूरी होने तक आप इसे कई ऑर्डर के लिए इस्तेमाल कर सकते हैं।',
    'Anda boleh menggunakannya untuk beberapa pesanan sehingga habis.',
  ],
  'Choose it when you place an order': ['Choose it when you place an order', 'ऑर्डर देते समय इसे चुनें', 'Pilih semasa membuat pesanan'],
  'The seller knows that the money comes.': [
    'The seller knows that the money comes.',
    'विक्रेता को पता होता है कि पैसा आएगा।',
    'Penjual tahu bahawa wang akan dibayar.',
  ],
  'Pay by the due date': ['Pay by the due date', 'आखिरी तारीख तक भुगतान करें', 'Bayar sebelum tarikh akhir'],
  'If you do not, the lender pays the seller, and you repay the lender.': [
    'If you do not, the lender pays the seller, and you repay the lender.',
    'न करने पर ऋणदाता विक्रेता को भुगतान करेगा, और आपको ऋणदाता को चुकाना होगा।',
    'Jika tidak, pemberi pinjaman membayar penjual, dan anda membayar balik pemberi pinjaman.',
  ],

  'Your application was not approved': [
    'Your application was not approved',
    'ऋणदाता ने अभी मना किया है',
    'Pemberi pinjaman menolak buat masa ini',
  ],
  'This is about the numbers in your documents, not about your business as a partner.': [
    'This is about the numbers in your documents, not about your business as a partner.',
    'यह आपके दस्तावेज़ों के आँकड़ों के बारे में है, साझेदार के रूप में आपकी कंपनी के बारे में नहीं।',
    'Ini tentang angka dalam dokumen anda, bukan tentang perniagaan anda sebagai rakan niaga.',
  ],
  'You can apply again': ['You can apply again', 'आप फिर से आवेदन कर सकते हैं', 'Anda boleh memohon semula'],
  'With newer bank statements the answer may be different.': [
    'With newer bank statements the answer may be different.',
    'नए बैंक स्टेटमेंट के साथ जवाब अलग हो सकता है।',
    'Dengan penyata bank yang lebih baharu, jawapannya mungkin berbeza.',
  ],
  'Keep trading': ['Keep trading', 'व्यापार जारी रखें', 'Teruskan berniaga'],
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

  'Your application is with the lender': [
    'Your application is with the lender',
    'आपका आवेदन ऋणदाता के पास है',
    'Permohonan anda ada pada pemberi pinjaman',
  ],
  'The lender answers within two working days of the last document.': [
    'The lender answers within two working days of the last document.',
    'आखिरी दस्तावेज़ मिलने के बाद दो कार्यदिवसों में ऋणदाता जवाब देता है।',
    'Pemberi pinjaman menjawab dalam dua hari bekerja selepas dokumen terakhir.',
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
  'Two working days at most.': ['Two working days at most.', 'ज़्यादा से ज़्यादा दो कार्यदिवस।', 'Paling lama dua hari bekerja.'],
  'We call you if something is missing': [
    'We call you if something is missing',
    'कुछ कमी हो तो हम आपको कॉल करेंगे',
    'Kami menghubungi anda jika ada yang kurang',
  ],
  'From the number below.': ['From the number below.', 'नीचे दिए नंबर से।', 'Daripada nombor di bawah.'],
  'You see your limit': ['You see your limit', 'आपको अपनी सीमा दिखेगी', 'Anda melihat had anda'],
  'Then you sign the agreement and the direct debit in the app.': [
    'Then you sign the agreement and the direct debit in the app.',
    'फिर ऐप में एग्रीमेंट और ऑटो-डेबिट पर हस्ताक्षर करें।',
    'Kemudian anda menandatangani perjanjian dan debit terus dalam aplikasi.',
  ],
  'Two working days at most. You don’t have to do anything.': [
    'Two working days at most. You don’t have to do anything.',
    'ज़्यादा से ज़्यादा दो कार्यदिवस। आपको कुछ नहीं करना है।',
    'Paling lama dua hari bekerja. Anda tidak perlu berbuat apa-apa.',
  ],
  'You can sign once the lender has approved. We tell you.': [
    'You can sign once the lender has approved. We tell you.',
    'ऋणदाता की मंज़ूरी के बाद आप हस्ताक्षर कर सकते हैं। हम आपको बताएँगे।',
    'Anda boleh menandatangani setelah pemberi pinjaman meluluskan. Kami akan memberitahu anda.',
  ],
  'Both are signed in a few minutes, each with a code.': [
    'Both are signed in a few minutes, each with a code.',
    'दोनों पर कुछ ही मिनटों में हस्ताक्षर हो जाते हैं, हर एक पर एक कोड से।',
    'Kedua-duanya ditandatangani dalam beberapa minit, setiap satu dengan kod.',
  ],
  'Identity check': ['Identity check', 'पहचान की जाँच', 'Pemeriksaan identiti'],
  'Documents received': ['Documents received', 'दस्तावेज़ मिल गए', 'Dokumen diterima'],
  'All of them can be read.': ['All of them can be read.', 'सभी पढ़े जा सकते हैं।', 'Semuanya boleh dibaca.'],
  'We compare them with official records': [
    'We compare them with official records',
    'सरकारी रिकॉर्ड से उनका मिलान होता है',
    'Dokumen dibandingkan dengan daftar rasmi',
  ],
  'A person looks at what a computer can’t decide.': [
    'A person looks at what a computer can’t decide.',
    'जो कंप्यूटर तय नहीं कर पाता, उसे कोई व्यक्ति देखता है।',
    'Perkara yang tidak dapat ditentukan oleh komputer dilihat oleh seorang petugas.',
  ],
  'You hear from us': ['You hear from us', 'हम आपको बताते हैं', 'Kami memberitahu anda'],
  'In the app and by e-mail.': ['In the app and by e-mail.', 'ऐप में और ई-मेल से।', 'Dalam aplikasi dan melalui e-mel.'],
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
  'The amount due today is at the top.': [
    'The amount due today is at the top.',
    'आज की देय राशि सबसे ऊपर दिखती है।',
    'Amaun yang perlu dibayar hari ini ada di atas.',
  ],
  'Choose all or a part': ['Choose all or a part', 'पूरा या कुछ हिस्सा चुनें', 'Pilih semua atau sebahagian'],
  'The rest stays due on the same day.': [
    'The rest stays due on the same day.',
    'बाकी राशि की आखिरी तारीख वही रहती है।',
    'Bakinya masih perlu dibayar pada hari yang sama.',
  ],
  'Confirm with a code': ['Confirm with a code', 'कोड से पुष्टि करें', 'Sahkan dengan kod'],
  'We send it to your phone.': ['We send it to your phone.', 'हम इसे आपके फ़ोन पर भेजते हैं।', 'Kami menghantarnya ke telefon anda.'],

  'Credit for your trade': ['Credit for your trade', 'आपके व्यापार के लिए क्रेडिट', 'Kredit untuk dagangan anda'],
  'With licensed lenders, on your accepted orders.': [
    'With licensed lenders, on your accepted orders.',
    'लाइसेंस वाले ऋणदाताओं से, आपके स्वीकार हुए ऑर्डर पर।',
    'Dengan pemberi pinjaman berlesen, atas pesanan anda yang diterima.',
  ],
  'With a licensed funding partner.': [
    'With a licensed funding partner.',
    'लाइसेंस वाले फ़ंडिंग साझेदार के साथ।',
    'Dengan rakan pembiayaan berlesen.',
  ],
  'A limit that stays': ['A limit that stays', 'बनी रहने वाली सीमा', 'Had yang kekal'],
  'Use it, repay it, use it again.': [
    'Use it, repay it, use it again.',
    'इस्तेमाल करें, चुकाएँ, फिर इस्तेमाल करें।',
    'Guna, bayar balik, guna semula.',
  ],
  'No paper': ['No paper', 'कोई कागज़ नहीं', 'Tanpa kertas'],
  'Everything is signed on the phone.': [
    'Everything is signed on the phone.',
    'सारे हस्ताक्षर फ़ोन पर ही होते हैं।',
    'Semuanya ditandatangani di telefon.',
  ],
  'Clear cost': ['Clear cost', 'साफ़ खर्च', 'Kos yang jelas'],
  'You see the whole amount before you sign.': [
    'You see the whole amount before you sign.',
    'हस्ताक्षर करने से पहले आपको पूरी राशि दिखती है।',
    'Anda melihat amaun penuh sebelum menandatangani.',
  ],
  'Apply now': ['Apply now', 'अभी आवेदन करें', 'Mohon'],
  'Get a credit line': ['Get a credit line', 'क्रेडिट लाइन लें', 'Dapatkan talian kredit'],
  'From here to the first order in about a week.': [
    'From here to the first order in about a week.',
    'यहाँ से पहले ऑर्डर तक लगभग एक हफ़्ता।',
    'Dari sini ke pesanan pertama dalam kira-kira seminggu.',
  ],
  'If you have not done it yet.': ['If you have not done it yet.', 'अगर अभी तक नहीं किया है।', 'Jika anda belum melakukannya.'],
  Apply: ['Apply', 'आवेदन करें', 'Mohon'],
  'Choose the type of credit. Nothing is binding yet.': [
    'Choose the type of credit. Nothing is binding yet.',
    'क्रेडिट का प्रकार चुनें। अभी कुछ भी बाध्यकारी नहीं है।',
    'Pilih jenis kredit. Belum ada yang mengikat.',
  ],
  Sign: ['Sign', 'हस्ताक्षर करें', 'Tandatangan'],
  'With a code, in the app.': ['With a code, in the app.', 'ऐप में, कोड से।', 'Dengan kod, dalam aplikasi.'],
  'Use it': ['Use it', 'इस्तेमाल करें', 'Gunakannya'],
  'Choose the guarantee when you place an order.': [
    'Choose the guarantee when you place an order.',
    'ऑर्डर देते समय गारंटी चुनें।',
    'Pilih jaminan semasa membuat pesanan.',
  ],
  Interest: ['Interest', 'ब्याज', 'Faedah'],
  '3 % of the amount, in all': ['3 % of the amount, in all', 'राशि का कुल 3 %', '3 % daripada amaun, semuanya'],
  '4 % of the amount, in all': ['4 % of the amount, in all', 'राशि का कुल 4 %', '4 % daripada amaun, semuanya'],
  'Processing charge': ['Processing charge', 'प्रोसेसिंग शुल्क', 'Caj pemprosesan'],
  'USD 40 a loan': ['USD 40 a loan', 'हर लोन पर USD 40', 'USD 40 setiap pinjaman'],
  'INR 1,500 a loan': ['INR 1,500 a loan', 'हर लोन पर INR 1,500', 'INR 1,500 setiap pinjaman'],
  'Overdue penalty': ['Overdue penalty', 'देरी का जुर्माना', 'Penalti lewat bayar'],
  '2 % a month': ['2 % a month', '2 % प्रति माह', '2 % sebulan'],
  'Repaying early': ['Repaying early', 'पहले चुकाना', 'Bayaran balik awal'],
  Free: ['Free', 'मुफ़्त', 'Percuma'],
  'Keep your phone at hand': ['Keep your phone at hand', 'अपना फ़ोन पास रखें', 'Pastikan telefon anda berdekatan'],
  'A short call may follow.': ['A short call may follow.', 'एक छोटी कॉल आ सकती है।', 'Mungkin ada panggilan singkat.'],
  'See where it stands': ['See where it stands', 'देखें कहाँ तक पहुँचा', 'Lihat kedudukannya'],
  'On your credit page, at any time.': [
    'On your credit page, at any time.',
    'अपने क्रेडिट पेज पर, कभी भी।',
    'Di halaman kredit anda, pada bila-bila masa.',
  ],
  'Everything is in order.': ['Everything is in order.', 'सब कुछ ठीक है।', 'Semuanya teratur.'],
  'How to repay': ['How to repay', 'कैसे चुकाएँ', 'Cara membayar balik'],
  'From the wallet or straight from your bank.': [
    'From the wallet or straight from your bank.',
    'वॉलेट से या सीधे अपने बैंक से।',
    'Daripada dompet atau terus daripada bank anda.',
  ],
  '<p>We have checked that this business can pay: by its accounts and its bank, or because a lender stands behind it.</p><p>A lender pays you only for an order that has the payment guarantee. Ask for it when you agree on one.</p>':
    [
      '<p>We have checked that this business can pay: by its accounts and its bank, or because a lender stands behind it.</p><p>A lender pays you only for an order that has the payment guarantee. Ask for it when you agree on one.</p>',
      '<p>हमने जाँचा है कि यह कंपनी भुगतान कर सकती है: इसके खातों और बैंक से, या इसलिए कि कोई ऋणदाता इसके साथ है।</p><p>ऋणदाता आपको केवल उसी ऑर्डर का भुगतान करता है जिसमें भुगतान गारंटी है। ऑर्डर तय करते समय इसे माँगें।</p>',
      '<p>Kami telah menyemak bahawa perniagaan ini mampu membayar: melalui akaun dan banknya, atau kerana ada pemberi pinjaman yang menyokongnya.</p><p>Pemberi pinjaman membayar anda hanya untuk pesanan yang mempunyai jaminan bayaran. Mintanya apabila anda mempersetujui pesanan.</p>',
    ],
} satisfies Words;
