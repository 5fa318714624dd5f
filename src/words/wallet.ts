import type { Words } from '@app/records/lists';

/** The wallet: opening it, money in and out, and what moved. */
export default {
  'no-wallet-text': [
    'Open one to be paid into it and to pay from it. It takes about two minutes.',
    'इसमें भुगतान पाने और इससे भुगतान करने के लिए एक खोलें। इसमें करीब दो मिनट लगते हैं।',
    'Buka satu untuk menerima dan membuat bayaran. Ia mengambil masa kira-kira dua minit.',
  ],
  'open-a-wallet': ['Open a wallet', 'वॉलेट खोलें', 'Buka dompet'],
  'wallet-failed': ['Your wallet did not load', 'आपका वॉलेट लोड नहीं हुआ', 'Dompet anda tidak dapat dimuatkan'],

  // What keeps money from moving
  'kyc-verification-is-required': ['First we check your identity', 'पहले हम आपकी पहचान की जाँच करते हैं', 'Kami semak identiti anda dahulu'],
  'kyc-required-text': [
    'Your bank wants it before money moves. It takes about five minutes.',
    'पैसा भेजने से पहले आपका बैंक यह चाहता है। इसमें करीब पाँच मिनट लगते हैं।',
    'Bank anda memerlukannya sebelum wang bergerak. Ia mengambil masa kira-kira lima minit.',
  ],
  'kyc-verification-is-under-progress': ['Your identity is being checked', 'आपकी पहचान की जाँच हो रही है', 'Identiti anda sedang disemak'],
  'kyc-under-progress-text': [
    'We write to you as soon as you can pay. It takes one working day.',
    'जैसे ही आप भुगतान कर सकेंगे, हम आपको लिखेंगे। इसमें एक कार्य दिवस लगता है।',
    'Kami menghubungi anda sebaik anda boleh membayar. Ia mengambil masa satu hari bekerja.',
  ],
  start: ['Start', 'शुरू करें', 'Mula'],
  'account-added-successfully': ['Bank account added', 'बैंक खाता जुड़ गया', 'Akaun bank ditambah'],
  'your-bank-account-has-been-added-successfully': [
    'You can withdraw money to it now.',
    'अब आप इसमें पैसा निकाल सकते हैं।',
    'Anda kini boleh mengeluarkan wang ke akaun ini.',
  ],
  'not-enough-money': ['There is not enough money in your wallet', 'आपके वॉलेट में पर्याप्त पैसा नहीं है', 'Wang dalam dompet anda tidak mencukupi'],
  'not-enough-money-text': [
    'Add money first. The request waits for you.',
    'पहले पैसा जोड़ें। अनुरोध आपका इंतज़ार करेगा।',
    'Tambah wang dahulu. Permintaan itu menunggu anda.',
  ],
  'add-money': ['Add money', 'पैसा जोड़ें', 'Tambah wang'],

  // Requests to pay
  'decline-request-question': ['Decline {amount} for {name}?', '{name} के {amount} का अनुरोध ठुकराएँ?', 'Tolak {amount} untuk {name}?'],
  'decline-request-text': [
    'They see that you won’t pay. You can’t take it back.',
    'उन्हें दिखेगा कि आप भुगतान नहीं करेंगे। इसे वापस नहीं लिया जा सकता।',
    'Mereka melihat bahawa anda tidak akan membayar. Ini tidak boleh ditarik balik.',
  ],
  'Request declined': ['Request declined', 'अनुरोध ठुकराया गया', 'Permintaan ditolak'],

  // What moved
  'money-added': ['Added money', 'जोड़ा गया पैसा', 'Wang ditambah'],
  'you-paid': ['You paid', 'आपने भुगतान किया', 'Anda bayar'],
  'you-got': ['You got', 'आपको मिला', 'Anda terima'],
  'you-withdrew': ['You withdrew', 'आपने निकाला', 'Anda keluarkan'],
  'you-paid-back': ['You paid back', 'आपने चुकाया', 'Anda bayar balik'],
  'waits-to-be-paid': ['Waits to be paid', 'भुगतान बाकी', 'Menunggu bayaran'],
  'on-its-way': ['On its way', 'रास्ते में', 'Dalam perjalanan'],
  'not-paid': ['Not paid', 'भुगतान नहीं हुआ', 'Tidak dibayar'],
  'being-confirmed': ['Being confirmed', 'पुष्टि हो रही है', 'Sedang disahkan'],

  // Bank accounts
  'delete-bank-account-question': ['Delete this bank account?', 'यह बैंक खाता मिटाएँ?', 'Padam akaun bank ini?'],
  'delete-bank-account-text': [
    'You can no longer withdraw money to it. What is on its way still arrives.',
    'अब आप इसमें पैसा नहीं निकाल सकेंगे। जो रास्ते में है वह फिर भी पहुँचेगा।',
    'Anda tidak lagi boleh mengeluarkan wang ke akaun ini. Yang dalam perjalanan tetap sampai.',
  ],
} satisfies Words;
