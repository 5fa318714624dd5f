import type { Words } from '@app/records/lists';

/** Documents and signatures that a lender needs before a credit line can be used. */
export default {
  'papers-for-your-lender': ['Documents for your lender', 'ऋणदाता के लिए दस्तावेज़', 'Dokumen untuk pemberi pinjaman'],
  'lender-has-all-papers': [
    'Everything is complete. Choose the payment guarantee when you place an order, and the lender can pay your seller.',
    'सब कुछ मिल गया। ऑर्डर देते समय भुगतान गारंटी चुनें, तब ऋणदाता आपके विक्रेता को भुगतान कर सकता है।',
    'Semuanya lengkap. Pilih jaminan bayaran semasa membuat pesanan, dan pemberi pinjaman boleh membayar penjual anda.',
  ],
  'lender-reads-papers': [
    'Your lender is reading your documents. You don’t have to do anything now.',
    'ऋणदाता आपके दस्तावेज़ पढ़ रहा है। अभी आपको कुछ नहीं करना है।',
    'Pemberi pinjaman sedang membaca dokumen anda. Anda tidak perlu berbuat apa-apa sekarang.',
  ],
  'papers-are-ready': [
    'Everything is complete. Now send it to your lender.',
    'सब कुछ तैयार है। अब इसे ऋणदाता को भेजें।',
    'Semuanya lengkap. Sekarang hantar kepada pemberi pinjaman anda.',
  ],
  'to-sign': ['Signatures', 'हस्ताक्षर', 'Tandatangan'],
  'to-hand-in': ['Documents', 'दस्तावेज़', 'Dokumen'],
  'hand-in': ['Submit', 'जमा करें', 'Serahkan'],
  'the-loan-agreement': ['Loan agreement', 'लोन एग्रीमेंट', 'Perjanjian pinjaman'],
  'direct-debit-for-repayments': ['Direct debit for your repayments', 'चुकौती के लिए ऑटो-डेबिट', 'Debit terus untuk bayaran balik anda'],
  'mandate-number': ['Mandate number {number}', 'मैंडेट नंबर {number}', 'Nombor mandat {number}'],
  'paper-accepted': ['Accepted', 'स्वीकार हुआ', 'Diterima'],
  'paper-handed-in': ['Submitted', 'जमा हुआ', 'Diserahkan'],
  'paper-sent-back': ['Sent back', 'वापस आया', 'Dipulangkan'],
  'paper-to-do': ['Still to do', 'अभी बाकी है', 'Belum dibuat'],
  BANK_STATEMENT: ['Bank statement of the last six months', 'पिछले छह महीने का बैंक स्टेटमेंट', 'Penyata bank enam bulan terakhir'],
  USER_IMAGE: ['A photo of yourself', 'आपकी एक फ़ोटो', 'Gambar anda'],
  UDYAM_AADHAAR: ['Udyam registration', 'उद्यम पंजीकरण', 'Pendaftaran Udyam'],
  CPV_BUSINESS: ['A visit to your business', 'आपकी कंपनी का दौरा', 'Lawatan ke perniagaan anda'],
  VIDEO_KYC: ['A short video call', 'एक छोटी वीडियो कॉल', 'Panggilan video yang singkat'],
  'complete-papers-first': [
    'First sign and submit what is still missing.',
    'पहले जो बाकी है उस पर हस्ताक्षर करें और जमा करें।',
    'Tandatangani dan serahkan dahulu apa yang belum dibuat.',
  ],
  'send-to-lender': ['Send to the lender', 'ऋणदाता को भेजें', 'Hantar kepada pemberi pinjaman'],
  'send-papers-question': [
    'Send your documents to the lender?',
    'अपने दस्तावेज़ ऋणदाता को भेजें?',
    'Hantar dokumen anda kepada pemberi pinjaman?',
  ],
  'send-papers-text': [
    'The lender reads them before your credit line can be used again.',
    'क्रेडिट लाइन फिर चालू होने से पहले ऋणदाता इन्हें पढ़ता है।',
    'Pemberi pinjaman membacanya sebelum talian kredit anda boleh digunakan semula.',
  ],
  'Documents submitted successfully': ['Documents submitted successfully', 'दस्तावेज़ भेज दिए गए', 'Dokumen telah dihantar'],
  'no-lender-papers': ['Your lender needs nothing now', 'अभी ऋणदाता को कुछ नहीं चाहिए', 'Pemberi pinjaman tidak memerlukan apa-apa sekarang'],
  'no-lender-papers-text': [
    'The home page tells you when a document or a signature is missing.',
    'कोई दस्तावेज़ या हस्ताक्षर बाकी होगा तो होम पेज बताएगा।',
    'Halaman utama memberitahu anda apabila dokumen atau tandatangan diperlukan.',
  ],
  'looking-at-signature': [
    'We are checking whether you have signed',
    'हम देख रहे हैं कि हस्ताक्षर हुए या नहीं',
    'Kami menyemak sama ada anda telah menandatangani',
  ],
  'signature-is-old': [
    'This signature no longer counts. See what is still to sign.',
    'यह हस्ताक्षर अब मान्य नहीं है। देखें किस पर हस्ताक्षर बाकी हैं।',
    'Tandatangan ini tidak lagi sah. Lihat apa yang belum ditandatangani.',
  ],

  // Messages that come from the lender's rules
  'Please wait while we initiate your loan agreement': [
    'Please wait while we initiate your loan agreement',
    'कृपया रुकें, हम आपका लोन एग्रीमेंट तैयार कर रहे हैं',
    'Sila tunggu sementara kami menyediakan perjanjian pinjaman anda',
  ],
  'Please wait while we initiate your Nach': [
    'Please wait while we initiate your Nach',
    'कृपया रुकें, हम आपका ऑटो-डेबिट तैयार कर रहे हैं',
    'Sila tunggu sementara kami menyediakan debit terus anda',
  ],
  'Signed Successfully': ['Signed Successfully', 'हस्ताक्षर हो गए', 'Telah ditandatangani'],
  'Approval may take up to 48 hours from bankk': [
    'Approval may take up to 48 hours from bank',
    'बैंक की मंज़ूरी में 48 घंटे तक लग सकते हैं',
    'Kelulusan bank mungkin mengambil masa sehingga 48 jam',
  ],
  'Physical Mandate is been asked. Please wait till the nach is approved from bank': [
    'Physical Mandate is been asked. Please wait till the nach is approved from bank',
    'कागज़ी मैंडेट माँगा गया है। कृपया बैंक की मंज़ूरी तक रुकें',
    'Mandat bertulis diminta. Sila tunggu kelulusan bank',
  ],
  'Physical Mandate is been asked. Please complete it offline': [
    'Physical Mandate is been asked. Please complete it offline',
    'कागज़ी मैंडेट माँगा गया है। कृपया इसे बैंक में पूरा करें',
    'Mandat bertulis diminta. Sila lengkapkannya di bank',
  ],
  'Wait until previous documents are verified': [
    'Wait until previous documents are verified',
    'पिछले दस्तावेज़ों की जाँच तक रुकें',
    'Tunggu sehingga dokumen sebelumnya disahkan',
  ],
  'Wait until mandatory docs are uploaded': [
    'Wait until mandatory docs are uploaded',
    'ज़रूरी दस्तावेज़ जमा होने तक रुकें',
    'Tunggu sehingga dokumen wajib dimuat naik',
  ],
  'Upload bank statement to proceed': [
    'Upload bank statement to proceed',
    'आगे बढ़ने के लिए बैंक स्टेटमेंट जमा करें',
    'Muat naik penyata bank untuk meneruskan',
  ],
  'Accept the revised limit': ['Accept the revised limit', 'नई सीमा स्वीकार करें', 'Terima had baharu'],
  Unreadable: ['Unreadable', 'पढ़ा नहीं जा सका', 'Tidak dapat dibaca'],
  'Please take a sharper photo': ['Please take a sharper photo', 'कृपया ज़्यादा साफ़ फ़ोटो लें', 'Sila ambil foto yang lebih jelas'],
} satisfies Words;
