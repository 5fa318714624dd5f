import type { Words } from '@app/records/lists';

/**
 * The platform's guides to the wallet: its benefits, what the bank needs to know first, and how to add money.
 * The keys are the texts that it sends.
 */
export default {
  'A wallet for your trade': ['A wallet for your trade', 'आपके व्यापार के लिए वॉलेट', 'Dompet untuk dagangan anda'],
  'Your business gets an account number of its own. Buyers pay into it, and you pay from it.': [
    'Your business gets an account number of its own. Buyers pay into it, and you pay from it.',
    'आपकी कंपनी को अपना खाता नंबर मिलता है। खरीदार उसमें भुगतान करते हैं, और आप उससे भुगतान करते हैं।',
    'Perniagaan anda mendapat nombor akaun sendiri. Pembeli membayar ke akaun itu, dan anda membayar daripadanya.',
  ],
  'Get paid': ['Get paid', 'भुगतान पाएँ', 'Terima bayaran'],
  'Share the account number, and remind your buyer from the order.': [
    'Share the account number, and remind your buyer from the order.',
    'खाता नंबर साझा करें, और ऑर्डर से अपने खरीदार को याद दिलाएँ।',
    'Kongsi nombor akaun, dan hantar peringatan kepada pembeli daripada pesanan.',
  ],
  Pay: ['Pay', 'भुगतान करें', 'Bayar'],
  'One request or several, with one code.': [
    'One request or several, with one code.',
    'एक अनुरोध या कई, एक कोड से।',
    'Satu permintaan atau beberapa, dengan satu kod.',
  ],
  Withdraw: ['Withdraw', 'पैसा निकालें', 'Keluarkan'],
  'To your bank account, whenever you like.': [
    'To your bank account, whenever you like.',
    'अपने बैंक खाते में, जब चाहें।',
    'Ke akaun bank anda, bila-bila masa.',
  ],
  'The account is held at a partner bank. There is no monthly fee.': [
    'The account is held at a partner bank. There is no monthly fee.',
    'यह खाता एक साझेदार बैंक में है। कोई मासिक शुल्क नहीं है।',
    'Akaun ini disimpan di bank rakan niaga kami. Tiada yuran bulanan.',
  ],

  'One check before money moves': ['One check before money moves', 'पैसा भेजने से पहले एक जाँच', 'Satu semakan sebelum wang bergerak'],
  'The bank has to know who owns the account.': [
    'The bank has to know who owns the account.',
    'बैंक को जानना होता है कि खाता किसका है।',
    'Bank perlu tahu siapa pemilik akaun.',
  ],
  'Choose your kind of business': ['Choose your kind of business', 'अपनी कंपनी का प्रकार चुनें', 'Pilih jenis perniagaan anda'],
  'It decides which documents are needed.': [
    'It decides which documents are needed.',
    'इससे तय होता है कि कौन-से दस्तावेज़ चाहिए।',
    'Ini menentukan dokumen yang diperlukan.',
  ],
  'Photos from your phone are enough.': [
    'Photos from your phone are enough.',
    'आपके फ़ोन से ली गई फ़ोटो काफ़ी हैं।',
    'Foto daripada telefon anda sudah memadai.',
  ],
  'Wait one working day': ['Wait one working day', 'एक कार्यदिवस रुकें', 'Tunggu satu hari bekerja'],
  'We write to you when it is done.': [
    'We write to you when it is done.',
    'पूरा होने पर हम आपको लिखेंगे।',
    'Kami menulis kepada anda apabila selesai.',
  ],
  'You can look around first and do this later.': [
    'You can look around first and do this later.',
    'आप पहले ऐप देख सकते हैं और यह बाद में कर सकते हैं।',
    'Anda boleh melihat-lihat dahulu dan melakukannya kemudian.',
  ],

  'What you need at hand': ['What you need at hand', 'आपको क्या पास रखना है', 'Apa yang perlu anda sediakan'],
  'It takes about five minutes.': ['It takes about five minutes.', 'इसमें लगभग पाँच मिनट लगते हैं।', 'Ia mengambil masa kira-kira lima minit.'],
  'Aadhaar and PAN, or the passport.': ['Aadhaar and PAN, or the passport.', 'आधार और पैन, या पासपोर्ट।', 'Aadhaar dan PAN, atau pasport.'],
  'Documents of the business': ['Documents of the business', 'कंपनी के दस्तावेज़', 'Dokumen perniagaan'],
  'Registration or import and export code.': [
    'Registration or import and export code.',
    'पंजीकरण या आयात-निर्यात कोड।',
    'Pendaftaran atau kod import dan eksport.',
  ],
  'A phone that receives codes': ['A phone that receives codes', 'फ़ोन जिस पर कोड आएँ', 'Telefon yang menerima kod'],
  'The number registered with your ID.': [
    'The number registered with your ID.',
    'वही नंबर जो पहचान पत्र के साथ दर्ज है।',
    'Nombor yang didaftarkan dengan identiti itu.',
  ],

  'Add money by bank transfer': ['Add money by bank transfer', 'बैंक ट्रांसफ़र से पैसा जोड़ें', 'Tambah wang melalui pindahan bank'],
  'Works with every bank, at any time.': [
    'Works with every bank, at any time.',
    'हर बैंक से, कभी भी।',
    'Dengan mana-mana bank, pada bila-bila masa.',
  ],
  'Open your bank’s app': ['Open your bank’s app', 'अपने बैंक का ऐप खोलें', 'Buka aplikasi bank anda'],
  'Choose to add a new payee.': ['Choose to add a new payee.', 'नया प्राप्तकर्ता जोड़ना चुनें।', 'Pilih untuk menambah penerima baharu.'],
  'Enter the account above': ['Enter the account above', 'ऊपर दिया खाता नंबर लिखें', 'Masukkan akaun di atas'],
  'Copy the number, the name and the bank code.': [
    'Copy the number, the name and the bank code.',
    'नंबर, नाम और बैंक कोड कॉपी करें।',
    'Salin nombor, nama dan kod bank.',
  ],
  'Send the amount': ['Send the amount', 'राशि भेजें', 'Hantar amaun'],
  'It is here within a few minutes, at most two hours.': [
    'It is here within a few minutes, at most two hours.',
    'यह कुछ ही मिनटों में आ जाती है, ज़्यादा से ज़्यादा दो घंटे में।',
    'Ia sampai dalam beberapa minit, paling lama dua jam.',
  ],
  'Approve the request in your UPI app': [
    'Approve the request in your UPI app',
    'अपने UPI ऐप में अनुरोध मंज़ूर करें',
    'Luluskan permintaan dalam aplikasi UPI anda',
  ],
  'We have sent it there.': ['We have sent it there.', 'हमने इसे वहाँ भेज दिया है।', 'Kami telah menghantarnya ke sana.'],
  'Open the app': ['Open the app', 'ऐप खोलें', 'Buka aplikasi'],
  'The request is under pending payments.': [
    'The request is under pending payments.',
    'अनुरोध बाकी भुगतानों में दिखता है।',
    'Permintaan ada di bawah bayaran tertunda.',
  ],
  'Enter your PIN': ['Enter your PIN', 'अपना पिन डालें', 'Masukkan PIN anda'],
  'Only there, never here.': ['Only there, never here.', 'सिर्फ़ वहीं, यहाँ कभी नहीं।', 'Di sana sahaja, jangan sekali-kali di sini.'],
  'Come back': ['Come back', 'वापस आएँ', 'Kembali ke sini'],
  'This page continues by itself.': [
    'This page continues by itself.',
    'यह पेज अपने आप आगे बढ़ेगा।',
    'Halaman ini diteruskan dengan sendirinya.',
  ],
} satisfies Words;
