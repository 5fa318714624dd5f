import type { Words } from '@app/records/lists';

/** The credit line of a business: the steps towards it, signing for it, and using it. */
export default {
  'your-credit-line': ['Your credit line', 'आपकी क्रेडिट लाइन', 'Talian kredit anda'],
  'no-credit-offered': [
    'We can’t offer you a credit line at the moment.',
    'अभी हम आपको क्रेडिट लाइन नहीं दे सकते।',
    'Kami belum dapat menawarkan talian kredit kepada anda buat masa ini.',
  ],
  'what-it-costs': ['What it costs', 'इसका खर्च', 'Kosnya'],
  'get-a-credit-line': ['Get a credit line', 'क्रेडिट लाइन लें', 'Dapatkan talian kredit'],
  'raise-your-tier': ['Raise your tier', 'अपना स्तर बढ़ाएँ', 'Naikkan tahap anda'],

  // The steps towards a credit line
  'business-verified': ['Business verified', 'कंपनी सत्यापित', 'Perniagaan disahkan'],
  'we-verify-your-business': ['We verify your business', 'हम आपकी कंपनी सत्यापित करते हैं', 'Kami mengesahkan perniagaan anda'],
  'applied-for-credit': ['Applied', 'आवेदन किया', 'Telah memohon'],
  'lender-checks': ['The lender checks your business', 'ऋणदाता आपकी कंपनी की जाँच करता है', 'Pemberi pinjaman menyemak perniagaan anda'],
  'since-date': ['Since {date}', '{date} से', 'Sejak {date}'],
  'approved-by-lender': ['Approved by the lender', 'ऋणदाता ने मंज़ूर किया', 'Diluluskan oleh pemberi pinjaman'],
  'up-to-amount': ['Up to {amount}', '{amount} तक', 'Sehingga {amount}'],
  'lender-said-no': ['Rejected by the lender', 'ऋणदाता ने मना किया', 'Pemberi pinjaman menolak'],
  'lender-said-no-text': ['You can apply again', 'आप फिर से आवेदन कर सकते हैं', 'Anda boleh memohon semula'],
  'sign-loan-agreement': ['Sign the loan agreement', 'लोन एग्रीमेंट पर हस्ताक्षर करें', 'Tandatangani perjanjian pinjaman'],
  'with-a-code': ['With a code on your phone', 'आपके फ़ोन पर आए कोड से', 'Dengan kod pada telefon anda'],
  'sign-direct-debit': ['Sign the direct debit', 'ऑटो-डेबिट पर हस्ताक्षर करें', 'Tandatangani debit terus'],
  'debit-is-for-late': [
    'Only for overdue amounts. You repay in the app',
    'सिर्फ़ देर हुई रकम के लिए। ऐप में ही चुकाएँ',
    'Hanya untuk yang lewat. Anda membayar balik dalam aplikasi',
  ],
  'use-credit-line': ['Use your credit line', 'अपनी क्रेडिट लाइन का इस्तेमाल करें', 'Gunakan talian kredit anda'],
  'choose-it-when-ordering': ['Choose it when you place an order', 'ऑर्डर देते समय इसे चुनें', 'Pilih semasa membuat pesanan'],
  'link-is-renewed': [
    'The link has expired. You get a new one when you sign',
    'लिंक पुराना हो गया। हस्ताक्षर करते समय नया मिलेगा',
    'Pautan telah tamat. Anda mendapat yang baharu apabila menandatangani',
  ],
  'signature-arrives': ['Your signature is being confirmed', 'आपके हस्ताक्षर की पुष्टि हो रही है', 'Tandatangan anda sedang disahkan'],
  'signature-arrives-text': [
    'It takes a few seconds. You don’t have to do anything.',
    'इसमें कुछ सेकंड लगते हैं। आपको कुछ नहीं करना है।',
    'Ia mengambil masa beberapa saat. Anda tidak perlu berbuat apa-apa.',
  ],

  // While the application is being checked
  'identity-is-checked': ['Your identity is being checked', 'आपकी पहचान की जाँच हो रही है', 'Identiti anda sedang disemak'],
  'nothing-to-do': ['You don’t have to do anything now.', 'अभी आपको कुछ नहीं करना है।', 'Anda tidak perlu berbuat apa-apa sekarang.'],
  'takes-two-minutes': ['It takes about two minutes', 'इसमें लगभग दो मिनट लगते हैं', 'Ia mengambil masa kira-kira dua minit'],
  'not-applied-yet': ['You have not applied yet', 'आपने अभी आवेदन नहीं किया है', 'Anda belum memohon'],
  'statement-is-missing': ['Your bank statement is missing', 'आपका बैंक स्टेटमेंट बाकी है', 'Penyata bank anda belum ada'],
  'you-can-apply-again': ['You can apply again', 'आप फिर से आवेदन कर सकते हैं', 'Anda boleh memohon semula'],
  'apply-again': ['Apply again', 'फिर से आवेदन करें', 'Mohon semula'],
  'why-rejected': ['Why was it rejected?', 'ऋणदाता ने मना क्यों किया?', 'Mengapa pemberi pinjaman menolak?'],
  'write-to-credit-desk': ['Write to the credit desk', 'क्रेडिट डेस्क को लिखें', 'Tulis kepada pasukan kredit'],
  'partner-said-no': [
    'Our partner can’t offer you credit for now',
    'हमारा साझेदार अभी आपको क्रेडिट नहीं दे सकता',
    'Rakan niaga kami belum dapat menawarkan kredit kepada anda',
  ],
  'partner-said-no-text': [
    'Everything else in the app works as before. Write to us if you think that this is a mistake.',
    'ऐप में बाकी सब पहले जैसा चलता है। अगर आपको लगता है कि यह गलती है, तो हमें लिखें।',
    'Semua yang lain dalam aplikasi berfungsi seperti biasa. Tulis kepada kami jika anda rasa ini satu kesilapan.',
  ],

  // Signing
  sign: ['Sign', 'हस्ताक्षर करें', 'Tandatangan'],
  'one-signature-missing': ['One signature is missing', 'एक हस्ताक्षर बाकी है', 'Satu tandatangan belum ada'],
  'two-signatures-missing': ['Two signatures are missing', 'दो हस्ताक्षर बाकी हैं', 'Dua tandatangan belum ada'],
  'then-you-can-use': ['Then you can use up to', 'फिर आप इतने तक इस्तेमाल कर सकते हैं:', 'Kemudian anda boleh menggunakan sehingga'],
  'link-works-until': ['The link works until {date}.', 'लिंक {date} तक चलेगा।', 'Pautan berfungsi sehingga {date}.'],
  'sign-the-agreement': ['Sign the agreement', 'एग्रीमेंट पर हस्ताक्षर करें', 'Tandatangani perjanjian'],
  'sign-the-direct-debit': ['Sign the direct debit', 'ऑटो-डेबिट पर हस्ताक्षर करें', 'Tandatangani debit terus'],
  'signature-failed': [
    'The signature did not work. Please sign again.',
    'हस्ताक्षर नहीं हो सका। कृपया फिर से हस्ताक्षर करें।',
    'Tandatangan tidak berjaya. Sila tandatangan semula.',
  ],
  'nothing-to-sign': ['There is nothing to sign', 'हस्ताक्षर करने को कुछ नहीं है', 'Tiada apa-apa untuk ditandatangani'],

  // Applying
  'apply-for-credit-line': ['Apply for a credit line', 'क्रेडिट लाइन के लिए आवेदन करें', 'Mohon talian kredit'],
  'credit-is-optional': [
    'Only if you want to pay sellers later, or get a loan before your buyers pay. You can also go back and apply later.',
    'सिर्फ़ तब, जब आप विक्रेताओं को बाद में भुगतान करना चाहें, या खरीदारों के भुगतान से पहले लोन चाहें। आप वापस जाकर बाद में भी आवेदन कर सकते हैं।',
    'Hanya jika anda mahu membayar penjual kemudian, atau mendapat pinjaman sebelum pembeli membayar. Anda juga boleh kembali dan memohon kemudian.',
  ],
  'which-credit': ['What do you need it for?', 'आपको यह किसलिए चाहिए?', 'Untuk apa anda memerlukannya?'],
  'at-most': ['At most', 'अधिकतम', 'Paling banyak'],
  'whom-may-the-lender-call': ['Who can the lender call?', 'ऋणदाता किसे कॉल कर सकता है?', 'Siapa boleh dihubungi oleh pemberi pinjaman?'],
  'applying-binds-nobody': [
    'Applying is not binding yet. You will sign for this business.',
    'आवेदन से आप अभी किसी चीज़ के लिए बाध्य नहीं होते। इस कंपनी के लिए हस्ताक्षर अब आप करेंगे।',
    'Permohonan ini belum mengikat anda. Andalah yang akan menandatangani untuk perniagaan ini.',
  ],
  'send-application': ['Send the application', 'आवेदन भेजें', 'Hantar permohonan'],
  'credit-application-sent': ['Your application has been sent', 'आपका आवेदन भेज दिया गया', 'Permohonan anda telah dihantar'],
  'see-where-it-stands': ['See where it stands', 'देखें कहाँ तक पहुँचा', 'Lihat kedudukannya'],
  'kindly select checkbox': ['kindly select checkbox', 'कृपया एक विकल्प चुनें', 'Sila pilih satu pilihan'],
  'kindly enter valid phone number': ['kindly enter valid phone number', 'कृपया सही फ़ोन नंबर लिखें', 'Sila masukkan nombor telefon yang sah'],
  'for-importers': ['For importers', 'आयातकों के लिए', 'Untuk pengimport'],
  'for-exporters': ['For exporters', 'निर्यातकों के लिए', 'Untuk pengeksport'],

  // Using the credit line
  'you-can-still-use': ['You can still use', 'आप अभी इतना इस्तेमाल कर सकते हैं', 'Anda masih boleh menggunakan'],
  'in-use': ['in use', 'इस्तेमाल में', 'sedang digunakan'],
  'what-is-in-use': [
    'A guaranteed order uses your line until it is paid, a loan until you have repaid it.',
    'गारंटी वाले ऑर्डर भुगतान होने तक आपकी लाइन में गिने जाते हैं, और लोन चुकाए जाने तक।',
    'Pesanan berjaminan menggunakan talian kredit anda sehingga dibayar, dan pinjaman sehingga anda membayarnya balik.',
  ],
  'in-all': ['in all', 'कुल', 'semuanya'],
  'credit-loans': ['Loans', 'लोन', 'Pinjaman'],
  'no-guaranteed-orders': ['No orders use it yet', 'अभी कोई ऑर्डर इसका इस्तेमाल नहीं करता', 'Belum ada pesanan yang menggunakannya'],
  'no-guaranteed-orders-text': [
    'Choose the payment guarantee when you place an order.',
    'ऑर्डर देते समय भुगतान गारंटी चुनें।',
    'Pilih jaminan bayaran semasa membuat pesanan.',
  ],
  'no-loans-yet': ['No loans', 'कोई लोन नहीं', 'Tiada pinjaman'],
  'no-loans-yet-text': ['Loans on this line appear here.', 'इस लाइन के लोन यहाँ दिखेंगे।', 'Pinjaman pada talian ini dipaparkan di sini.'],
  'number-of-loan': ['Number', 'नंबर', 'Nombor'],
  'loan-number': ['Loan {number}', 'लोन {number}', 'Pinjaman {number}'],
  loan: ['Loan', 'लोन', 'Pinjaman'],
  'you-borrowed': ['You borrowed', 'आपने उधार लिया', 'Anda meminjam'],
  'interest-at': ['Interest at {percentage} %', '{percentage} % पर ब्याज', 'Faedah pada {percentage} %'],
  'how-to-repay': ['How to repay', 'कैसे चुकाएँ', 'Cara membayar balik'],
  'see-the-loan': ['See the loan', 'लोन देखें', 'Lihat pinjaman'],
  'colleague-signs-next': [
    'The person who signs for your business does this next. You don’t have to do anything.',
    'अब यह वही करेगा जो आपकी कंपनी की ओर से हस्ताक्षर करता है। आपको कुछ नहीं करना है।',
    'Langkah seterusnya dibuat oleh orang yang menandatangani bagi perniagaan anda. Anda tidak perlu berbuat apa-apa.',
  ],
  'sign-once-statement-is-read': [
    'You can sign as soon as your bank statement has been read.',
    'बैंक स्टेटमेंट पढ़े जाते ही आप हस्ताक्षर कर सकते हैं।',
    'Anda boleh menandatangani sebaik sahaja penyata bank anda dibaca.',
  ],
} satisfies Words;
