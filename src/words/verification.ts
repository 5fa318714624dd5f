import type { Words } from '@app/records/lists';

/** The documents that verify a business, the forms for submitting them, and the editor of the business page. */
export default {
  'count-of-documents': ['{count} of {all}', '{all} में से {count}', '{count} daripada {all}'],
  missing: ['Missing', 'बाकी है', 'Belum ada'],
  'ready-to-send': ['Ready to send', 'भेजने के लिए तैयार', 'Sedia dihantar'],
  Uploaded: ['Uploaded', 'अपलोड हो गया', 'Telah dimuat naik'],
  Pending: ['Being checked', 'जाँच हो रही है', 'Sedang disemak'],
  Approved: ['Approved', 'मंज़ूर', 'Diluluskan'],
  Rejected: ['Rejected', 'अस्वीकृत', 'Ditolak'],
  'Not Required': ['No check needed', 'जाँच की ज़रूरत नहीं', 'Tidak perlu disemak'],
  replace: ['Replace', 'बदलें', 'Ganti'],
  'use-another-paper': ['Use another document', 'दूसरा दस्तावेज़ इस्तेमाल करें', 'Guna dokumen lain'],
  'Upload {proof}': ['Upload {proof}', '{proof} अपलोड करें', 'Muat naik {proof}'],

  // One document
  'paper-number': ['Number on the document', 'दस्तावेज़ पर लिखा नंबर', 'Nombor pada dokumen'],
  'count-letters-and-digits': ['{count} letters and digits', '{count} अक्षर और अंक', '{count} huruf dan angka'],
  front: ['Front', 'सामने का हिस्सा', 'Bahagian depan'],
  'back-of-card': ['Back', 'पीछे का हिस्सा', 'Bahagian belakang'],
  'page-number': ['Page {page}', 'पेज {page}', 'Halaman {page}'],
  'readable-hint': [
    'Everything on it has to be readable. PDF or photo.',
    'इस पर लिखा सब कुछ साफ़ पढ़ा जाना चाहिए। PDF या फ़ोटो।',
    'Semua tulisan mesti boleh dibaca. PDF atau foto.',
  ],
  'add-this-document': ['Add this document', 'यह दस्तावेज़ जोड़ें', 'Tambah dokumen ini'],
  'Enter {max} digit {name} number': [
    'Enter {max} digit {name} number',
    '{name} का {max} अंकों का नंबर लिखें',
    'Masukkan {max} digit nombor {name}',
  ],
  'Upload required document': ['Upload required document', 'ज़रूरी दस्तावेज़ अपलोड करें', 'Muat naik dokumen yang diperlukan'],

  // Identity papers in India
  aadhaar: ['Aadhaar', 'आधार', 'Aadhaar'],
  'aadhaar-text': [
    'Enter the number on the card. A code goes to the phone that is registered with it.',
    'कार्ड का नंबर लिखें। उससे जुड़े फ़ोन पर एक कोड जाएगा।',
    'Masukkan nombor pada kad itu. Kod dihantar ke telefon yang didaftarkan dengannya.',
  ],
  'aadhaar-number': ['Aadhaar number', 'आधार नंबर', 'Nombor Aadhaar'],
  'aadhaar-number-wrong': ['The number has 12 digits', 'नंबर में 12 अंक होते हैं', 'Nombor ini ada 12 digit'],
  'upload-card-instead': ['Upload photos of the card instead', 'इसके बजाय कार्ड की फ़ोटो अपलोड करें', 'Muat naik foto kad sahaja'],
  'send-code': ['Send code', 'कोड भेजें', 'Hantar kod'],
  'type-the-code': ['Enter the code', 'कोड डालें', 'Masukkan kod'],
  'aadhaar-code-text': [
    'It went to the phone that is registered with this Aadhaar number.',
    'यह इस आधार नंबर से जुड़े फ़ोन पर भेजा गया है।',
    'Kod dihantar ke telefon yang didaftarkan dengan nombor Aadhaar ini.',
  ],
  'aadhaar-code-again': [
    'No code? Close this page and send it again.',
    'कोड नहीं मिला? यह पेज बंद करके फिर से भेजें।',
    'Tiada kod? Tutup halaman ini dan hantar semula.',
  ],
  'type-it-anew': ['Clear the code', 'कोड मिटाएँ', 'Kosongkan kod'],
  'files-together-hint': [
    'All files together can have up to 1 MB. Photos are made smaller automatically.',
    'सभी फ़ाइलें मिलाकर 1 MB तक हो सकती हैं। फ़ोटो अपने आप छोटी हो जाती हैं।',
    'Jumlah saiz semua fail boleh mencapai 1 MB. Foto dikecilkan secara automatik.',
  ],
  'Please Add all images': ['Please Add all images', 'कृपया सभी तस्वीरें जोड़ें', 'Sila tambah semua gambar'],
  'File size is too large': ['File size is too large', 'फ़ाइल बहुत बड़ी है', 'Saiz fail terlalu besar'],

  // The KYC form
  'verify-your-identity': ['Verify your identity', 'अपनी पहचान सत्यापित करें', 'Sahkan identiti anda'],
  'verify-your-business': ['Verify your business', 'अपनी कंपनी सत्यापित करें', 'Sahkan perniagaan anda'],
  'bank-statement': ['Bank statement', 'बैंक स्टेटमेंट', 'Penyata bank'],
  'bank-statement-text': [
    'Only lenders ask for it. It can follow later.',
    'यह सिर्फ़ ऋणदाता माँगते हैं। इसे बाद में भी भेजा जा सकता है।',
    'Hanya pemberi pinjaman memintanya. Boleh dihantar kemudian.',
  ],
  'document-you-do-not-have': [
    'You don’t have one of these? Talk to us',
    'इनमें से कोई दस्तावेज़ नहीं है? हमसे बात करें',
    'Tiada salah satu dokumen ini? Hubungi kami',
  ],
  'submit-documents': ['Submit documents', 'दस्तावेज़ जमा करें', 'Hantar dokumen'],
  'documents-sent': ['Your documents have been sent', 'आपके दस्तावेज़ भेज दिए गए हैं', 'Dokumen anda telah dihantar'],
  'documents-sent-text': [
    'We check them within two working days and tell you here.',
    'हम दो कार्यदिवसों में इनकी जाँच करके आपको यहीं बताएँगे।',
    'Kami menyemaknya dalam dua hari bekerja dan memberitahu anda di sini.',
  ],
  'Kindly upload all mandatory documents': [
    'Kindly upload all mandatory documents',
    'कृपया सभी ज़रूरी दस्तावेज़ अपलोड करें',
    'Sila muat naik semua dokumen wajib',
  ],
  'Kindly reupload the rejected documents': [
    'Kindly reupload the rejected documents',
    'कृपया अस्वीकृत दस्तावेज़ फिर से अपलोड करें',
    'Sila muat naik semula dokumen yang ditolak',
  ],

  // The editor of the business page
  'edit-business-page': ['Edit business page', 'कंपनी का पेज बदलें', 'Ubah halaman perniagaan'],
  'picture-of-the-business': ['Change the photo of the business', 'कंपनी की फ़ोटो बदलें', 'Tukar foto perniagaan'],

  // The legal type of the business, and the steps before its KYC
  'kind-of-business': ['Kind of business', 'कंपनी का प्रकार', 'Jenis perniagaan'],
  'which-kind-of-business': ['What kind of business is it?', 'यह किस प्रकार की कंपनी है?', 'Apakah jenis perniagaan ini?'],
  'kind-decides-documents': [
    'It decides which documents we ask for.',
    'इसी से तय होता है कि हम कौन-से दस्तावेज़ माँगेंगे।',
    'Ia menentukan dokumen yang kami minta.',
  ],
  'how-many-directors': ['How many directors or partners?', 'कितने निदेशक या पार्टनर हैं?', 'Berapa orang pengarah atau rakan kongsi?'],
  'from-min-to-max': ['From {min} to {max}', '{min} से {max} तक', 'Dari {min} hingga {max}'],
  'kindly select your business type': [
    'kindly select your business type',
    'कृपया अपनी कंपनी का प्रकार चुनें',
    'Sila pilih jenis perniagaan anda',
  ],
  'Private limited company': ['Private limited company', 'प्राइवेट लिमिटेड कंपनी', 'Syarikat sendirian berhad'],
  Partnership: ['Partnership', 'पार्टनरशिप', 'Perkongsian'],
  Proprietorship: ['Proprietorship', 'प्रोप्राइटरशिप', 'Milikan tunggal'],
  'Limited company (GmbH, LLC, Ltd)': [
    'Limited company (GmbH, LLC, Ltd)',
    'लिमिटेड कंपनी (GmbH, LLC, Ltd)',
    'Syarikat berhad (GmbH, LLC, Ltd)',
  ],
  'Stock company (AG, PLC, Inc.)': ['Stock company (AG, PLC, Inc.)', 'शेयर वाली कंपनी (AG, PLC, Inc.)', 'Syarikat saham (AG, PLC, Inc.)'],
  'Sole trader': ['Sole trader', 'अकेला कारोबारी', 'Peniaga tunggal'],
  // Names of legal types by their key, for records that contain only the key
  'private-limited': ['Private limited company', 'प्राइवेट लिमिटेड कंपनी', 'Syarikat sendirian berhad'],
  partnership: ['Partnership', 'पार्टनरशिप', 'Perkongsian'],
  proprietorship: ['Proprietorship', 'प्रोप्राइटरशिप', 'Milikan tunggal'],
  'sdn-bhd': ['Sdn Bhd', 'Sdn Bhd', 'Sdn Bhd'],
  'what-is-known-of-you': ['What we know of your business', 'आपकी कंपनी के बारे में हमें क्या पता है', 'Apa yang kami tahu tentang perniagaan anda'],
  'registered-phone': ['Phone number of your business', 'आपकी कंपनी का फ़ोन नंबर', 'Nombor telefon perniagaan anda'],
  'what-the-business-does': ['Business', 'कारोबार', 'Perniagaan'],
  'why-verify-your-business': ['Why verify your business?', 'अपनी कंपनी क्यों सत्यापित करें?', 'Mengapa perlu sahkan perniagaan anda?'],
  'why-verify': ['Why', 'क्यों', 'Sebab'],
  'why-verify-text': [
    'Partners trust a verified business more. The wallet, trade credit and higher tiers need it, too.',
    'सत्यापित कंपनी पर साझेदार ज़्यादा भरोसा करते हैं। वॉलेट, ट्रेड क्रेडिट और ऊँचे स्तर के लिए भी यह ज़रूरी है।',
    'Rakan niaga lebih mempercayai perniagaan yang disahkan. Dompet, kredit dagangan dan tahap lebih tinggi juga memerlukannya.',
  ],
  'what-you-need': ['What you need', 'क्या चाहिए', 'Apa yang diperlukan'],
  'what-you-need-text': [
    'The owner’s identity card, the tax number, and the registration of the business. It takes about ten minutes.',
    'मालिक का पहचान पत्र, टैक्स नंबर और कंपनी का पंजीकरण। इसमें लगभग दस मिनट लगते हैं।',
    'Kad pengenalan pemilik, nombor cukai dan pendaftaran perniagaan. Ia mengambil masa kira-kira sepuluh minit.',
  ],

  // Assured payments
  'payments-assured': ['Payments assured', 'भुगतान का भरोसा', 'Bayaran terjamin'],
  'show-that-you-can-pay': ['Show that you can pay', 'दिखाएँ कि आप भुगतान कर सकते हैं', 'Tunjukkan bahawa anda mampu membayar'],
  'how-it-works': ['How it works', 'यह कैसे काम करता है', 'Cara ia berfungsi'],
  'nothing-to-do-now': [
    'We have these documents. You don’t need to do anything now.',
    'ये दस्तावेज़ हमारे पास हैं। अभी आपको कुछ नहीं करना है।',
    'Kami sudah ada dokumen ini. Tiada apa-apa yang perlu anda buat sekarang.',
  ],
  'not-offered-in-your-country': ['Not offered in your country yet', 'आपके देश में अभी उपलब्ध नहीं', 'Belum ditawarkan di negara anda'],
  'Uploaded Successfully': ['Uploaded Successfully', 'अपलोड हो गया', 'Telah dimuat naik'],
  'Two documents show that your business can pay. We check them within two working days.': [
    'Two documents show that your business can pay. We check them within two working days.',
    'दो दस्तावेज़ दिखाते हैं कि आपकी कंपनी भुगतान कर सकती है। हम दो कार्यदिवसों में इनकी जाँच करते हैं।',
    'Dua dokumen menunjukkan perniagaan anda mampu membayar. Kami menyemaknya dalam dua hari bekerja.',
  ],

  // The platform's names of documents
  'Identity of the owner': ['Identity of the owner', 'मालिक की पहचान', 'Identiti pemilik'],
  'Proof of identity': ['Proof of identity', 'पहचान का प्रमाण', 'Bukti pengenalan diri'],
  'Personal tax number': ['Personal tax number', 'निजी टैक्स नंबर', 'Nombor cukai peribadi'],
  'Import and export code': ['Import and export code', 'आयात-निर्यात कोड', 'Kod import dan eksport'],
  'Tax number of the business': ['Tax number of the business', 'कंपनी का टैक्स नंबर', 'Nombor cukai perniagaan'],
  'Registration of the business': ['Registration of the business', 'कंपनी का पंजीकरण', 'Pendaftaran perniagaan'],
  'Address of the business': ['Address of the business', 'कंपनी का पता', 'Alamat perniagaan'],
  'Accounts of the last year': ['Accounts of the last year', 'पिछले साल के खाते', 'Akaun tahun lepas'],
  'Bank account': ['Bank account', 'बैंक खाता', 'Akaun bank'],
  Aadhar: ['Aadhaar card', 'आधार कार्ड', 'Kad Aadhaar'],
  'Pan Card': ['PAN card', 'पैन कार्ड', 'Kad PAN'],
  'IEC Certificate': ['IEC Certificate', 'IEC प्रमाणपत्र', 'Sijil IEC'],
  'Business PAN': ['Business PAN', 'कंपनी का पैन', 'PAN perniagaan'],
  'Certificate of registration': ['Certificate of registration', 'पंजीकरण प्रमाणपत्र', 'Sijil pendaftaran'],
  'Trade licence': ['Trade licence', 'व्यापार लाइसेंस', 'Lesen perdagangan'],
  'Electricity bill': ['Electricity bill', 'बिजली का बिल', 'Bil elektrik'],
  'Rental agreement': ['Rental agreement', 'किराये का एग्रीमेंट', 'Perjanjian sewa'],
  'Audited accounts': ['Audited accounts', 'ऑडिट किए हुए खाते', 'Akaun beraudit'],
  'Cancelled cheque': ['Cancelled cheque', 'कैंसिल चेक', 'Cek dibatalkan'],
  'Bank letter': ['Bank letter', 'बैंक का पत्र', 'Surat bank'],
  Passport: ['Passport', 'पासपोर्ट', 'Pasport'],
  'Identity card': ['Identity card', 'पहचान पत्र', 'Kad pengenalan'],
  'The picture is blurred. Please take it again in daylight': [
    'The picture is blurred. Please take it again in daylight',
    'तस्वीर धुंधली है। कृपया दिन की रोशनी में दोबारा लें',
    'Gambar kabur. Sila ambil semula di tempat terang',
  ],

  // The platform's explanations, consents and error messages
  'Verify your business': ['Verify your business', 'अपनी कंपनी सत्यापित करें', 'Sahkan perniagaan anda'],
  'Four steps, about ten minutes.': ['Four steps, about ten minutes.', 'चार चरण, लगभग दस मिनट।', 'Empat langkah, kira-kira sepuluh minit.'],
  'Kind of business': ['Kind of business', 'कंपनी का प्रकार', 'Jenis perniagaan'],
  'Company, partnership or single owner.': [
    'Company, partnership or single owner.',
    'कंपनी, पार्टनरशिप या अकेला मालिक।',
    'Syarikat, perkongsian atau pemilik tunggal.',
  ],
  'Identity, tax number and registration.': [
    'Identity, tax number and registration.',
    'पहचान, टैक्स नंबर और पंजीकरण।',
    'Identiti, nombor cukai dan pendaftaran.',
  ],
  Documents: ['Documents', 'दस्तावेज़', 'Dokumen'],
  'Bank statement': ['Bank statement', 'बैंक स्टेटमेंट', 'Penyata bank'],
  'Owners or directors': ['Owners or directors', 'मालिक या निदेशक', 'Pemilik atau pengarah'],
  'Each of them confirms on their own phone.': [
    'Each of them confirms on their own phone.',
    'हर एक अपने फ़ोन पर पुष्टि करता है।',
    'Setiap orang mengesahkan pada telefon sendiri.',
  ],
  'The last six months.': ['The last six months.', 'पिछले छह महीने का।', 'Enam bulan terakhir.'],
  'Who should do this': ['Who should do this', 'यह किसे करना चाहिए', 'Siapa patut melakukannya'],
  'The person who signs for the business. The lender ties the credit line to this person.': [
    'The person who signs for the business. The lender ties the credit line to this person.',
    'वह व्यक्ति जो कंपनी की ओर से हस्ताक्षर करता है। ऋणदाता क्रेडिट लाइन को इसी व्यक्ति से जोड़ता है।',
    'Orang yang menandatangani bagi pihak perniagaan. Pemberi pinjaman mengaitkan talian kredit dengan orang ini.',
  ],
  'You sign for the business': ['You sign for the business', 'आप हस्ताक्षर करते हैं', 'Anda sendiri'],
  'Continue with your own identity and phone number.': [
    'Continue with your own identity and phone number.',
    'अपनी पहचान और फ़ोन नंबर के साथ आगे बढ़ें।',
    'Teruskan dengan identiti dan nombor telefon anda sendiri.',
  ],
  'Somebody else does': ['Somebody else does', 'कोई और हस्ताक्षर करता है', 'Orang lain'],
  'Ask this person to log in with their own e-mail address and to apply there.': [
    'Ask this person to log in with their own e-mail address and to apply there.',
    'इस व्यक्ति से कहें कि वह अपने ई-मेल पते से लॉग इन करके आवेदन करे।',
    'Minta orang ini log masuk dengan alamat e-mel sendiri dan memohon di sana.',
  ],
  'It can’t be changed after the application.': [
    'It can’t be changed after the application.',
    'आवेदन के बाद इसे बदला नहीं जा सकता।',
    'Ia tidak boleh diubah selepas permohonan.',
  ],
  'Payment assured': ['Payment assured', 'भुगतान का भरोसा', 'Bayaran terjamin'],
  'This mark tells others that your payments are backed by documents that we have checked.': [
    'This mark tells others that your payments are backed by documents that we have checked.',
    'यह निशान दूसरों को बताता है कि आपके भुगतान के पीछे हमारे जाँचे हुए दस्तावेज़ हैं।',
    'Tanda ini memberitahu orang lain bahawa bayaran anda disokong oleh dokumen yang telah kami semak.',
  ],
  'Add the documents': ['Add the documents', 'दस्तावेज़ जोड़ें', 'Tambah dokumen'],
  'Each one that is asked for in your country.': [
    'Each one that is asked for in your country.',
    'वे सभी जो आपके देश में माँगे जाते हैं।',
    'Setiap dokumen yang diminta di negara anda.',
  ],
  'We check them': ['We check them', 'हम उनकी जाँच करते हैं', 'Kami menyemaknya'],
  'It takes two working days.': ['It takes two working days.', 'इसमें दो कार्यदिवस लगते हैं।', 'Ia mengambil masa dua hari bekerja.'],
  'The mark appears': ['The mark appears', 'निशान दिखने लगता है', 'Tanda itu muncul'],
  'On your page and beside every requirement that you post.': [
    'On your page and beside every requirement that you post.',
    'आपके पेज पर और आपकी हर ज़रूरत के साथ।',
    'Pada halaman anda dan di sebelah setiap keperluan yang anda siarkan.',
  ],
  'The mark is no guarantee by us. The contract is between you and the other side.': [
    'The mark is no guarantee by us. The contract is between you and the other side.',
    'यह निशान हमारी ओर से कोई गारंटी नहीं है। अनुबंध आपके और दूसरे पक्ष के बीच है।',
    'Tanda ini bukan jaminan daripada kami. Kontrak adalah antara anda dan pihak satu lagi.',
  ],
  'I agree that my Aadhaar number is used once to check my identity with the issuing authority. The number is stored in masked form and is passed on to the lender only.':
    [
      'I agree that my Aadhaar number is used once to check my identity with the issuing authority. The number is stored in masked form and is passed on to the lender only.',
      'मैं सहमत हूँ कि मेरी पहचान जाँचने के लिए मेरा आधार नंबर जारी करने वाली संस्था के पास एक बार इस्तेमाल किया जाए। नंबर छिपे रूप में रखा जाता है और सिर्फ़ ऋणदाता को दिया जाता है।',
      'Saya bersetuju nombor Aadhaar saya digunakan sekali untuk menyemak identiti saya dengan pihak berkuasa yang mengeluarkannya. Nombor itu disimpan secara terlindung dan hanya diberikan kepada pemberi pinjaman.',
    ],
  'I agree that this PAN is compared with the records of the income tax department to check the name of the holder.': [
    'I agree that this PAN is compared with the records of the income tax department to check the name of the holder.',
    'मैं सहमत हूँ कि धारक का नाम जाँचने के लिए इस पैन का मिलान आयकर विभाग के रिकॉर्ड से किया जाए।',
    'Saya bersetuju PAN ini dibandingkan dengan rekod jabatan cukai pendapatan untuk menyemak nama pemegangnya.',
  ],
  'These documents prove that your business exists. Others see only that we have checked them.': [
    'These documents prove that your business exists. Others see only that we have checked them.',
    'ये दस्तावेज़ साबित करते हैं कि आपकी कंपनी असली है। दूसरों को केवल यह दिखता है कि हमने इन्हें जाँच लिया है।',
    'Dokumen ini membuktikan perniagaan anda wujud. Orang lain hanya melihat bahawa kami telah menyemaknya.',
  ],
} satisfies Words;
