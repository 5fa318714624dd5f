import type { Words } from '../words';

/** From the landing page to the first view of the home: sign-in, guests, new businesses, product lines. */
export default {
  'landing-title': ['Find the other side of your trade', 'अपने व्यापार का दूसरा छोर खोजें', 'Cari rakan dagang anda'],
  'landing-text': [
    'Buyers, sellers and freight in one place. Agree the price, ship the goods, get paid.',
    'खरीदार, विक्रेता और माल ढुलाई एक ही जगह। भाव तय करें, माल भेजें, भुगतान पाएँ।',
    'Pembeli, penjual dan pengangkutan di satu tempat. Setuju harga, hantar barang, terima bayaran.',
  ],
  'log-in-or-sign-up': ['Log in or sign up', 'लॉग इन या साइन अप करें', 'Log masuk atau daftar'],
  'look-around-as-a-guest': ['Look around as a guest', 'मेहमान के रूप में देखें', 'Lihat sebagai tetamu'],
  'log-in': ['Log in', 'लॉग इन करें', 'Log masuk'],
  'what-is-your-email': ['What is your e-mail address?', 'आपका ई-मेल पता क्या है?', 'Apakah alamat e-mel anda?'],
  'what-is-your-email-text': [
    'We send a six-digit code there. It logs you in, or starts your account. There is no password.',
    'हम वहाँ छह अंकों का कोड भेजते हैं। उसी से आप लॉग इन करते हैं या नया खाता शुरू होता है। पासवर्ड नहीं है।',
    'Kami hantar kod enam digit ke situ. Dengan kod itu anda log masuk atau membuka akaun. Tiada kata laluan.',
  ],
  'i-accept-the': ['I accept the', 'मैं स्वीकार करता/करती हूँ:', 'Saya terima'],
  'terms-and-conditions': ['terms and conditions', 'नियम और शर्तें', 'terma dan syarat'],
  'privacy-policy': ['privacy policy', 'गोपनीयता नीति', 'dasar privasi'],
  'send-code': ['Send code', 'कोड भेजें', 'Hantar kod'],
  'what-does-the-picture-say': ['What does the picture say?', 'चित्र में क्या लिखा है?', 'Apa yang tertulis pada gambar?'],
  'captcha-text': [
    'Type the letters and digits, so that we know you are a person.',
    'अक्षर और अंक लिखें, ताकि हमें पता चले कि आप इंसान हैं।',
    'Taip huruf dan angka supaya kami tahu anda manusia.',
  ],

  'otp-verification': ['Enter the code', 'कोड डालें', 'Masukkan kod'],
  'we-have-sent-it-to': ['We have sent it to', 'हमने इसे यहाँ भेजा है:', 'Kami telah menghantarnya ke'],
  'you-can-resend-code-in': ['You can ask for a new code in', 'नया कोड माँग सकते हैं, इतने समय बाद:', 'Kod baharu boleh diminta dalam'],
  'didnt-receive-the-otp': ['No code yet?', 'कोड नहीं आया?', 'Kod belum sampai?'],
  'send-a-new-code': ['Send a new code', 'नया कोड भेजें', 'Hantar kod baharu'],
  verify: ['Verify', 'जाँचें', 'Sahkan'],
  'what-is-your-name': ['What is your name?', 'आपका नाम क्या है?', 'Apakah nama anda?'],
  'what-is-your-name-text': [
    'Partners see it in chats and on orders.',
    'साझेदार इसे चैट और ऑर्डर में देखते हैं।',
    'Rakan niaga melihatnya dalam sembang dan pesanan.',
  ],
  'first-name': ['First name', 'पहला नाम', 'Nama pertama'],
  'last-name': ['Last name', 'उपनाम', 'Nama akhir'],

  'guest-title': ['Look around first', 'पहले देख लें', 'Lihat dahulu'],
  'guest-text': [
    'Tell us where you are and what you do, and we show what fits.',
    'बताएँ कि आप कहाँ हैं और क्या करते हैं, हम वही दिखाएँगे जो काम का है।',
    'Beritahu lokasi dan kerja anda, dan kami tunjukkan yang sesuai.',
  ],
  'i-am-a': ['I am', 'मैं हूँ', 'Saya'],
  'start-looking': ['Start looking', 'देखना शुरू करें', 'Mula melihat'],

  'where-is-your-business': ['Where is your business?', 'आपका कारोबार कहाँ है?', 'Di manakah perniagaan anda?'],
  'your-phone-number': ['Your phone number', 'आपका फ़ोन नंबर', 'Nombor telefon anda'],
  'your-phone-number-text': [
    'We look whether your business is registered with us already.',
    'हम देखते हैं कि आपकी कंपनी हमारे यहाँ पहले से दर्ज है या नहीं।',
    'Kami semak sama ada perniagaan anda sudah berdaftar.',
  ],
  'existing-businesses': ['Is one of these yours?', 'क्या इनमें से कोई आपकी है?', 'Adakah salah satu ini milik anda?'],
  'existing-businesses-text': [
    'They are registered under your phone number.',
    'ये आपके फ़ोन नंबर पर दर्ज हैं।',
    'Ia didaftarkan dengan nombor telefon anda.',
  ],
  'none-of-these': ['None of these, start a new one', 'इनमें से कोई नहीं, नई शुरू करें', 'Tiada, mulakan yang baharu'],
  'which-business-today': ['Which business today?', 'आज कौन-सी कंपनी?', 'Perniagaan yang mana hari ini?'],
  'you-can-change-it-in-your-account': [
    'You can change it in your account.',
    'इसे अपने खाते में बदल सकते हैं।',
    'Anda boleh menukarnya dalam akaun.',
  ],

  'about-your-business': ['About your business', 'आपके कारोबार के बारे में', 'Tentang perniagaan anda'],
  'business-name': ['Business name', 'कंपनी का नाम', 'Nama perniagaan'],
  'trader-type': ['What do you do?', 'आप क्या करते हैं?', 'Apa yang anda lakukan?'],
  'address-line-1': ['Address', 'पता', 'Alamat'],
  'address-line-2': ['Address, second line', 'पता, दूसरी पंक्ति', 'Alamat, baris kedua'],
  pincode: ['PIN code', 'पिन कोड', 'Poskod'],
  'iec-number': ['Import and export code (IEC)', 'आयात-निर्यात कोड (IEC)', 'Kod import dan eksport (IEC)'],
  pan: ['PAN', 'पैन', 'PAN'],
  nric: ['NRIC', 'NRIC', 'NRIC'],
  'registration-no': ['Registration number', 'पंजीकरण संख्या', 'Nombor pendaftaran'],
  sst: ['SST number', 'SST संख्या', 'Nombor SST'],
  tin: ['Tax number (TIN)', 'कर संख्या (TIN)', 'Nombor cukai (TIN)'],
  'create-business': ['Create business', 'कंपनी बनाएँ', 'Cipta perniagaan'],

  'what-do-you-trade': ['What do you trade?', 'आप किसका व्यापार करते हैं?', 'Apakah yang anda dagangkan?'],
  'what-do-you-trade-text': [
    'We show you demands and partners for these goods.',
    'हम इन्हीं चीज़ों की माँग और साझेदार दिखाएँगे।',
    'Kami tunjukkan permintaan dan rakan niaga untuk barang ini.',
  ],
  'product-lines': ['Product lines', 'उत्पाद श्रेणियाँ', 'Barisan produk'],

  'use-the-web-app': ['Please use our website', 'कृपया हमारी वेबसाइट का उपयोग करें', 'Sila guna laman web kami'],
  'use-the-web-app-text': [
    'The phone app does not serve your kind of business yet. Everything is there on the web.',
    'फ़ोन ऐप अभी आपके प्रकार के कारोबार के लिए नहीं है। वेबसाइट पर सब कुछ मिलेगा।',
    'Aplikasi telefon belum menyokong jenis perniagaan anda. Semuanya ada di laman web.',
  ],
  'open-website': ['Open website', 'वेबसाइट खोलें', 'Buka laman web'],
} satisfies Words;
