import type { Words } from '../words';

/** The account menu and the pages behind it. */
export default {
  account: ['Account', 'खाता', 'Akaun'],
  trade: ['Trade', 'व्यापार', 'Dagangan'],
  business: ['Business', 'कारोबार', 'Perniagaan'],
  app: ['App', 'ऐप', 'Aplikasi'],
  'see-public-page': ['See public page', 'सार्वजनिक पेज देखें', 'Lihat halaman awam'],
  'my-orders': ['My orders', 'मेरे ऑर्डर', 'Pesanan saya'],
  'orders-placed': ['Orders placed', 'दिए गए ऑर्डर', 'Pesanan dibuat'],
  'orders-received': ['Orders received', 'मिले हुए ऑर्डर', 'Pesanan diterima'],
  'my-requirements': ['My requirements', 'मेरी ज़रूरतें', 'Keperluan saya'],
  'my-proposals': ['My proposals', 'मेरे प्रस्ताव', 'Cadangan saya'],
  'my-demands': ['Importer demands', 'आयातकों की माँग', 'Permintaan pengimport'],
  'enquiries-for-products': ['Enquiries for my products', 'मेरे उत्पादों के लिए पूछताछ', 'Pertanyaan untuk produk saya'],
  'my-enquiries-for-products': ['Enquiries I have sent', 'मेरी भेजी पूछताछ', 'Pertanyaan yang saya hantar'],
  'my-services': ['My services', 'मेरी सेवाएँ', 'Perkhidmatan saya'],
  'finance-requests': ['Finance requests', 'वित्त अनुरोध', 'Permohonan pembiayaan'],
  'who-viewed-your-profile': ['Who viewed your profile', 'आपकी प्रोफ़ाइल किसने देखी', 'Siapa melihat profil anda'],
  'directors-partners': ['Directors and partners', 'निदेशक और साझेदार', 'Pengarah dan rakan kongsi'],
  'invite-users': ['Invite users', 'लोगों को बुलाएँ', 'Jemput pengguna'],
  'language-settings': ['Language', 'भाषा', 'Bahasa'],
  'currency-converter': ['Currency converter', 'मुद्रा परिवर्तक', 'Penukar mata wang'],
  'ask-for-a-feature': ['Ask for a feature', 'सुविधा का सुझाव दें', 'Minta ciri baharu'],
  'safety-guidelines': ['Safety guidelines', 'सुरक्षा के नियम', 'Garis panduan keselamatan'],
  'about-us': ['About us', 'हमारे बारे में', 'Tentang kami'],
  'terms-conditions': ['Terms and conditions', 'नियम और शर्तें', 'Terma dan syarat'],
  'log-out': ['Log out', 'लॉग आउट करें', 'Log keluar'],

  'bank-accounts': ['Bank accounts', 'बैंक खाते', 'Akaun bank'],
  'add-bank-account': ['Add bank account', 'बैंक खाता जोड़ें', 'Tambah akaun bank'],
  'complete-kyc': ['Complete KYC', 'KYC पूरा करें', 'Lengkapkan KYC'],
  'complete-kyc-text': [
    'Identity and business papers, about five minutes.',
    'पहचान और कारोबार के कागज़ात, लगभग पाँच मिनट।',
    'Dokumen pengenalan dan perniagaan, kira-kira lima minit.',
  ],
  'become-silver': ['Become Silver', 'सिल्वर बनें', 'Jadi Silver'],

  'choose-your-language': ['Choose your language', 'अपनी भाषा चुनें', 'Pilih bahasa anda'],

  'help-and-support': ['Help and support', 'मदद', 'Bantuan dan sokongan'],
  'help-and-support-text': [
    'Somebody answers within an hour during the day.',
    'दिन में एक घंटे के भीतर कोई जवाब देता है।',
    'Seseorang akan menjawab dalam masa sejam pada waktu siang.',
  ],
  'book-a-call': ['Book a call', 'कॉल का समय चुनें', 'Tempah panggilan'],
  'write-on-whatsapp': ['Write on WhatsApp', 'WhatsApp पर लिखें', 'Tulis di WhatsApp'],
  'write-an-email': ['Write an e-mail', 'ई-मेल लिखें', 'Tulis e-mel'],

  'amount-to-convert': ['Amount', 'राशि', 'Jumlah'],
  pinned: ['Pinned', 'पिन किए हुए', 'Disematkan'],
  'other-currencies': ['Other currencies', 'अन्य मुद्राएँ', 'Mata wang lain'],
  'search-currency': ['Search currency', 'मुद्रा खोजें', 'Cari mata wang'],

  'feature-title': ['What should the app do?', 'ऐप को क्या करना चाहिए?', 'Apa yang aplikasi patut lakukan?'],
  'feature-description': ['Tell us more', 'और बताएँ', 'Ceritakan lagi'],
  'feature-sent': ['Thank you, we have got it', 'धन्यवाद, हमें मिल गया', 'Terima kasih, kami telah menerimanya'],

  'invited-users': ['Invited users', 'बुलाए गए लोग', 'Pengguna dijemput'],
  'invite-somebody': ['Invite somebody', 'किसी को बुलाएँ', 'Jemput seseorang'],
  'no-invited-users': ['You have not invited anybody', 'आपने किसी को नहीं बुलाया है', 'Anda belum menjemput sesiapa'],
  'no-invited-users-text': [
    'Colleagues and partners whom you invite can trade with you at once.',
    'आपके बुलाए सहकर्मी और साझेदार तुरंत आपके साथ व्यापार कर सकते हैं।',
    'Rakan sekerja dan rakan niaga yang dijemput boleh terus berdagang dengan anda.',
  ],
  'invited-users-failed': ['The invited users did not load', 'बुलाए गए लोग लोड नहीं हुए', 'Pengguna dijemput tidak dapat dimuatkan'],
  invited: ['Invited', 'बुलाया गया', 'Dijemput'],

  'what-traders-say': ['What traders say', 'व्यापारी क्या कहते हैं', 'Kata para pedagang'],
  'what-we-offer': ['What we offer', 'हम क्या देते हैं', 'Apa yang kami tawarkan'],
  'our-partners': ['Our partners', 'हमारे साझेदार', 'Rakan kami'],
} satisfies Words;
