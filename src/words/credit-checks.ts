import type { Words } from '@app/records/lists';

/** Bank statement, credit report and the state of a credit application. */
export default {
  'add-bank-statement': ['Add your bank statement', 'अपना बैंक स्टेटमेंट जोड़ें', 'Tambah penyata bank anda'],
  'add-bank-statement-text': [
    'The lender needs the last six months to set your limit.',
    'आपकी सीमा तय करने के लिए ऋणदाता को पिछले छह महीने का स्टेटमेंट चाहिए।',
    'Pemberi pinjaman memerlukan penyata enam bulan terakhir untuk menetapkan had anda.',
  ],
  'add-statement': ['Add statement', 'स्टेटमेंट जोड़ें', 'Tambah penyata'],
  'send-statement-again': ['Send your bank statement again', 'अपना बैंक स्टेटमेंट फिर से भेजें', 'Hantar semula penyata bank anda'],
  'statement-not-read': ['Your bank statement could not be read', 'आपका बैंक स्टेटमेंट पढ़ा नहीं जा सका', 'Penyata bank anda tidak dapat dibaca'],
  'statement-not-read-text': [
    'Without it the lender cannot set your credit limit.',
    'इसके बिना ऋणदाता आपकी क्रेडिट सीमा तय नहीं कर सकता।',
    'Tanpanya pemberi pinjaman tidak dapat menetapkan had kredit anda.',
  ],
  'try-uploading-again': ['Try uploading again', 'फिर से अपलोड करें', 'Cuba muat naik semula'],
  'statement-received': ['Your bank statement has arrived', 'आपका बैंक स्टेटमेंट मिल गया', 'Penyata bank anda telah diterima'],
  'statement-received-text': [
    'The lender checks it while you continue.',
    'आप आगे बढ़ें, ऋणदाता इसकी जाँच कर रहा है।',
    'Pemberi pinjaman menyemaknya sementara anda meneruskan.',
  ],
  'your-statement': ['Your statement', 'आपका स्टेटमेंट', 'Penyata anda'],
  'could-not-be-read': ['Could not be read', 'पढ़ा नहीं जा सका', 'Tidak dapat dibaca'],
  'statement-accepted': ['Accepted', 'स्वीकार हुआ', 'Diterima'],
  'send-another-statement': ['Send another statement', 'दूसरा स्टेटमेंट भेजें', 'Hantar penyata lain'],
  'send-it-in-the-browser': ['Send it in the browser instead', 'इसके बजाय ब्राउज़र में भेजें', 'Hantar melalui pelayar'],
  'how-to-send-statement': ['How do you want to send it?', 'आप इसे कैसे भेजना चाहते हैं?', 'Bagaimana anda mahu menghantarnya?'],
  'upload-a-file': ['Upload a file', 'फ़ाइल अपलोड करें', 'Muat naik fail'],
  'upload-a-file-text': ['The PDF from your bank’s website', 'आपके बैंक की वेबसाइट से मिली PDF', 'PDF daripada laman web bank anda'],
  'through-net-banking': ['Through net banking', 'नेट बैंकिंग से', 'Melalui perbankan internet'],
  'through-net-banking-text': [
    'Log in to your bank, and it is sent automatically',
    'अपने बैंक में लॉग इन करें, यह अपने आप आ जाएगा',
    'Log masuk ke bank anda dan ia dihantar sendiri',
  ],
  'no-way-to-send-statement': [
    'Statements cannot be sent at the moment. Please try again later.',
    'अभी स्टेटमेंट नहीं भेजे जा सकते। कृपया बाद में फिर से कोशिश करें।',
    'Penyata tidak dapat dihantar buat masa ini. Sila cuba lagi nanti.',
  ],

  'Show how your business is doing': [
    'Show how your business is doing',
    'दिखाएँ कि आपका कारोबार कैसा चल रहा है',
    'Tunjukkan prestasi perniagaan anda',
  ],
  'Only for credit: the lender needs the statement of your main account for the last six months.': [
    'Only for credit: the lender needs the statement of your main account for the last six months.',
    'सिर्फ़ क्रेडिट के लिए: ऋणदाता को आपके मुख्य खाते का पिछले छह महीनों का स्टेटमेंट चाहिए।',
    'Untuk kredit sahaja: pemberi pinjaman memerlukan penyata akaun utama anda bagi enam bulan terakhir.',
  ],

  'credit-report': ['Credit report', 'क्रेडिट रिपोर्ट', 'Laporan kredit'],
  'credit-question-text': [
    'Only for loans: the credit bureau makes sure that it is you. If you don’t want a loan, skip this.',
    'सिर्फ़ लोन के लिए: क्रेडिट ब्यूरो पक्का करता है कि यह आप ही हैं। अगर आपको लोन नहीं चाहिए, तो इसे छोड़ दें।',
    'Untuk pinjaman sahaja: biro kredit memastikan bahawa ini memang anda. Jika anda tidak mahu pinjaman, langkau soalan ini.',
  ],
  'which-is-right': ['Which of these is right?', 'इनमें से कौन-सा सही है?', 'Yang manakah betul?'],
  'send-answer': ['Send answer', 'जवाब भेजें', 'Hantar jawapan'],
  'no-credit-question': ['Nothing to answer', 'जवाब देने के लिए कुछ नहीं', 'Tiada soalan untuk dijawab'],
  'no-credit-question-text': [
    'Questions of the credit bureau appear here.',
    'क्रेडिट ब्यूरो के सवाल यहाँ दिखते हैं।',
    'Soalan biro kredit dipaparkan di sini.',
  ],
  'Which of these banks has given you a loan since 2022?': [
    'Which of these banks has given you a loan since 2022?',
    '2022 से अब तक इनमें से किस बैंक ने आपको लोन दिया है?',
    'Bank yang manakah telah memberi anda pinjaman sejak 2022?',
  ],
  'In which town was your business address in 2021?': [
    'In which town was your business address in 2021?',
    '2021 में आपकी कंपनी का पता किस शहर में था?',
    'Di bandar manakah alamat perniagaan anda pada tahun 2021?',
  ],
  'None of these': ['None of these', 'इनमें से कोई नहीं', 'Tiada satu pun'],
  'Choose any one option': ['Choose any one option', 'कोई एक विकल्प चुनें', 'Pilih satu jawapan'],
  'Updated Successfully': ['Updated Successfully', 'अपडेट हो गया', 'Telah dikemas kini'],
  'Profile Updated Successfully': ['Profile Updated Successfully', 'प्रोफ़ाइल अपडेट हो गई', 'Profil telah dikemas kini'],

  'application-verified': ['Your application is verified', 'आपका आवेदन सत्यापित हो गया', 'Permohonan anda telah disahkan'],
  'your-limit-has-been-set-complete-the-process-to-avail-your-limit': [
    'Your limit is set. Complete the process to use it.',
    'आपकी सीमा तय हो गई है। इस्तेमाल करने के लिए प्रक्रिया पूरी करें।',
    'Had anda telah ditetapkan. Lengkapkan proses untuk menggunakannya.',
  ],
  'resubmit-documents': ['Send your documents again', 'अपने दस्तावेज़ फिर से भेजें', 'Hantar semula dokumen anda'],
  'unable-to-verify-the-document-please-reupload-the-mentioned-documents': [
    'We could not verify them. Upload the documents that the form names.',
    'हम उन्हें सत्यापित नहीं कर सके। फ़ॉर्म में बताए गए दस्तावेज़ अपलोड करें।',
    'Kami tidak dapat mengesahkannya. Muat naik dokumen yang dinyatakan dalam borang.',
  ],
  'complete-the-process': ['Complete the process', 'प्रक्रिया पूरी करें', 'Lengkapkan proses'],
  'e-sign-link-not-triggered': ['Your e-sign link is not ready', 'आपका ई-साइन लिंक तैयार नहीं है', 'Pautan e-tandatangan anda belum sedia'],
  'please-connect-with-your-zoltra-representative-to-get-your-e-sign-link-triggered': [
    'Ask your Zoltra representative to send it.',
    'अपने Zoltra प्रतिनिधि से इसे भेजने को कहें।',
    'Minta wakil Zoltra anda menghantarnya.',
  ],
  'e-nach-link-not-triggered': ['Your e-NACH link is not ready', 'आपका ई-NACH लिंक तैयार नहीं है', 'Pautan e-NACH anda belum sedia'],
  'please-connect-with-your-zoltra-representative-to-get-your-e-nach-link-triggered': [
    'Ask your Zoltra representative to send it.',
    'अपने Zoltra प्रतिनिधि से इसे भेजने को कहें।',
    'Minta wakil Zoltra anda menghantarnya.',
  ],

  'invoices-to-acknowledge-text': [
    'By our records these invoices are paid in full. Confirm that you owe nothing more.',
    'हमारे रिकॉर्ड के अनुसार इन इनवॉइस का पूरा भुगतान हो चुका है। पुष्टि करें कि अब कुछ बाकी नहीं है।',
    'Mengikut rekod kami, invois ini telah dibayar sepenuhnya. Sahkan bahawa tiada lagi baki.',
  ],
  'no-payments-recorded': ['No payments are on record', 'कोई भुगतान दर्ज नहीं है', 'Tiada bayaran direkodkan'],
} satisfies Words;
