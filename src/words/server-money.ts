import type { Words } from '@app/records/lists';

/** What the services answer when money can't move, or a loan isn't given. */
export default {
  'Choose one of your bank accounts': ['Choose one of your bank accounts', 'अपना कोई बैंक खाता चुनें', 'Pilih salah satu akaun bank anda'],
  'Whoever signs for your business has no phone number here yet. Ask them to add it': [
    'Whoever signs for your business has no phone number here yet. Ask them to add it',
    'आपके व्यवसाय के लिए हस्ताक्षर करने वाले का फ़ोन नंबर यहाँ अभी नहीं है। उनसे इसे जोड़ने को कहें',
    'Orang yang menandatangani bagi perniagaan anda belum ada nombor telefon di sini. Minta mereka menambahnya',
  ],
  'Credit is not offered to your business yet': [
    'Credit is not offered to your business yet',
    'आपकी कंपनी को अभी क्रेडिट उपलब्ध नहीं है',
    'Kredit belum ditawarkan kepada perniagaan anda',
  ],
  'No account belongs to this UPI ID': ['No account belongs to this UPI ID', 'इस UPI ID का कोई खाता नहीं है', 'Tiada akaun untuk UPI ID ini'],
  'Nothing is due for this loan': [
    'Nothing is due for this loan',
    'इस लोन पर कुछ बाकी नहीं है',
    'Tiada apa-apa perlu dibayar untuk pinjaman ini',
  ],
  'Nothing was handed in yet': ['Nothing was handed in yet', 'अभी कुछ जमा नहीं हुआ है', 'Belum ada apa-apa diserahkan'],
  'This request cannot be paid from the wallet': [
    'This request cannot be paid from the wallet',
    'यह अनुरोध वॉलेट से नहीं चुकाया जा सकता',
    'Permintaan ini tidak boleh dibayar daripada dompet',
  ],
  'Only businesses in India can have a wallet': [
    'Only businesses in India can have a wallet',
    'वॉलेट केवल भारत की कंपनियों के लिए है',
    'Hanya perniagaan di India boleh mempunyai dompet',
  ],
  'Only orders in rupees can be paid here': [
    'Only orders in rupees can be paid here',
    'यहाँ केवल रुपये वाले ऑर्डर का भुगतान हो सकता है',
    'Hanya pesanan dalam rupee boleh dibayar di sini',
  ],
  'Please choose a currency': ['Please choose a currency', 'कृपया करेंसी चुनें', 'Sila pilih mata wang'],
  'Please choose for how long': ['Please choose for how long', 'कृपया अवधि चुनें', 'Sila pilih tempohnya'],
  'Please choose the day on which you paid': [
    'Please choose the day on which you paid',
    'कृपया वह दिन चुनें जब आपने भुगतान किया',
    'Sila pilih hari anda membayar',
  ],
  'Please confirm the phone of your wallet first': [
    'Please confirm the phone of your wallet first',
    'पहले अपने वॉलेट के फ़ोन की पुष्टि करें',
    'Sila sahkan telefon dompet anda dahulu',
  ],
  'Please confirm your phone number first': [
    'Please confirm your phone number first',
    'पहले अपने फ़ोन नंबर की पुष्टि करें',
    'Sila sahkan nombor telefon anda dahulu',
  ],
  'Please fill in all fields of the account': [
    'Please fill in all fields of the account',
    'कृपया खाते की सभी जानकारी भरें',
    'Sila isi semua butiran akaun',
  ],
  'Please read the key fact statement first': [
    'Please read the key fact statement first',
    'पहले मुख्य तथ्य विवरण पढ़ें',
    'Sila baca penyata fakta utama dahulu',
  ],
  'Only the person who signs for your business can do this': [
    'Only the person who signs for your business can do this',
    'यह केवल वही कर सकता है जो आपकी कंपनी की ओर से हस्ताक्षर करता है',
    'Hanya orang yang menandatangani bagi perniagaan anda boleh melakukannya',
  ],
  'Please verify your identity first': [
    'Please verify your identity first',
    'पहले अपनी पहचान की पुष्टि करें',
    'Sila sahkan identiti anda dahulu',
  ],
  'The agreement is not signed yet': [
    'The agreement is not signed yet',
    'एग्रीमेंट पर अभी हस्ताक्षर नहीं हुए हैं',
    'Perjanjian belum ditandatangani',
  ],
  'The agreement is signed already': ['The agreement is signed already', 'एग्रीमेंट पर हस्ताक्षर हो चुके हैं', 'Perjanjian sudah ditandatangani'],
  'The amount is above your limit': ['The amount is above your limit', 'राशि आपकी सीमा से ज़्यादा है', 'Amaun melebihi had anda'],
  'The amount is too small': ['The amount is too small', 'राशि बहुत कम है', 'Amaun terlalu kecil'],
  'The bank does not know this account': [
    'The bank does not know this account',
    'बैंक को यह खाता नहीं मिला',
    'Bank tidak mengenali akaun ini',
  ],
  'The direct debit is signed already': [
    'The direct debit is signed already',
    'ऑटो-डेबिट पर हस्ताक्षर हो चुके हैं',
    'Debit terus sudah ditandatangani',
  ],
  'The lender has not asked for the direct debit yet': [
    'The lender has not asked for the direct debit yet',
    'ऋणदाता ने अभी ऑटो-डेबिट नहीं माँगा है',
    'Pemberi pinjaman belum meminta debit terus',
  ],
  'The lender has not written the agreement yet': [
    'The lender has not written the agreement yet',
    'ऋणदाता ने अभी एग्रीमेंट नहीं भेजा है',
    'Pemberi pinjaman belum menyediakan perjanjian',
  ],
  'The phone of your wallet is confirmed already': [
    'The phone of your wallet is confirmed already',
    'आपके वॉलेट के फ़ोन की पुष्टि हो चुकी है',
    'Telefon dompet anda sudah disahkan',
  ],
  'The wallet pays loans in rupees only': [
    'The wallet pays loans in rupees only',
    'वॉलेट से केवल रुपये वाले लोन चुकते हैं',
    'Dompet hanya membayar pinjaman dalam rupee',
  ],
  'There is not enough money in the wallet': [
    'There is not enough money in the wallet',
    'वॉलेट में पर्याप्त पैसा नहीं है',
    'Wang dalam dompet tidak mencukupi',
  ],
  'These requests ask for more than is due. Please pay them one by one': [
    'These requests ask for more than is due. Please pay them one by one',
    'ये अनुरोध बाकी राशि से ज़्यादा माँगते हैं। कृपया इनका एक-एक करके भुगतान करें',
    'Permintaan ini melebihi amaun yang perlu dibayar. Sila bayar satu demi satu',
  ],
  'You are paying this order yourself. Please decide once that payment is settled': [
    'You are paying this order yourself. Please decide once that payment is settled',
    'आप इस ऑर्डर का भुगतान खुद कर रहे हैं। वह भुगतान पूरा होने पर फ़ैसला करें',
    'Anda sedang membayar pesanan ini sendiri. Sila buat keputusan setelah bayaran itu selesai',
  ],
  'Your credit line has not enough left for this': [
    'Your credit line has not enough left for this',
    'इसके लिए आपकी क्रेडिट लाइन में पर्याप्त राशि बाकी नहीं है',
    'Baki talian kredit anda tidak cukup untuk ini',
  ],
  'This account cannot be deleted': ['This account cannot be deleted', 'यह खाता मिटाया नहीं जा सकता', 'Akaun ini tidak boleh dipadam'],
  'This contract does not exist': ['This contract does not exist', 'यह अनुबंध मौजूद नहीं है', 'Kontrak ini tidak wujud'],
  'This is more than is asked for': ['This is more than is asked for', 'यह माँगी गई राशि से ज़्यादा है', 'Ini melebihi amaun yang diminta'],
  'This loan does not exist': ['This loan does not exist', 'यह लोन मौजूद नहीं है', 'Pinjaman ini tidak wujud'],
  'This payment does not exist': ['This payment does not exist', 'यह भुगतान मौजूद नहीं है', 'Bayaran ini tidak wujud'],
  'This request does not exist': ['This request does not exist', 'यह अनुरोध मौजूद नहीं है', 'Permintaan ini tidak wujud'],
  'This request was declined already': [
    'This request was declined already',
    'यह अनुरोध पहले ही ठुकराया जा चुका है',
    'Permintaan ini sudah ditolak',
  ],
  'This request was settled already': [
    'This request was settled already',
    'यह अनुरोध निपटाया जा चुका है',
    'Permintaan ini sudah diselesaikan',
  ],
  'A payment is being processed': ['A payment is being processed', 'एक भुगतान जारी है', 'Satu bayaran sedang diproses'],
  'You have applied already': ['You have applied already', 'आप पहले ही आवेदन कर चुके हैं', 'Anda sudah memohon'],
  'Your credit is not approved yet': ['Your credit is not approved yet', 'आपका क्रेडिट अभी मंज़ूर नहीं हुआ है', 'Kredit anda belum diluluskan'],
  'Your identity has to be checked first': [
    'Your identity has to be checked first',
    'पहले आपकी पहचान की जाँच ज़रूरी है',
    'Identiti anda perlu disemak dahulu',
  ],
  'Your bank account was deleted': ['Your bank account was deleted', 'आपका बैंक खाता मिटा दिया गया', 'Akaun bank anda telah dipadam'],
  'The request was declined': ['The request was declined', 'अनुरोध अस्वीकार हुआ', 'Permintaan telah ditolak'],
  'This request is no longer there': ['This request is no longer there', 'यह अनुरोध अब नहीं है', 'Permohonan ini sudah tiada'],
  'This request was decided already': ['This request was decided already', 'इस अनुरोध पर फ़ैसला हो चुका है', 'Permohonan ini sudah diputuskan'],
  'The payment did not go through': ['The payment did not go through', 'भुगतान नहीं हो सका', 'Bayaran tidak berjaya'],
  'Your bank has declined the payment': ['Your bank has declined the payment', 'आपके बैंक ने भुगतान से मना किया', 'Bank anda menolak bayaran'],
  'Your bank is still confirming the payment': [
    'Your bank is still confirming the payment',
    'आपका बैंक अभी भुगतान की पुष्टि कर रहा है',
    'Bank anda masih mengesahkan bayaran',
  ],
  'This coupon cannot be used here': ['This coupon cannot be used here', 'यह कूपन यहाँ नहीं चलेगा', 'Kupon ini tidak boleh digunakan di sini'],
  'This document belongs to another loan': [
    'This document belongs to another loan',
    'यह दस्तावेज़ किसी दूसरे लोन का है',
    'Dokumen ini milik pinjaman lain',
  ],
  'Only whoever has applied for credit can do this': [
    'Only whoever has applied for credit can do this',
    'यह वही कर सकता है जिसने क्रेडिट के लिए आवेदन किया है',
    'Hanya orang yang memohon kredit boleh melakukannya',
  ],
} satisfies Words;
