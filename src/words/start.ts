import type { Words } from '@app/records/lists';

/** Messages of the app itself, which can appear on any page, and the texts of its first pages. */
export default {
  'You are offline': ['You are offline', 'आप ऑफ़लाइन हैं', 'Anda di luar talian'],
  'The app continues by itself as soon as the connection is back.': [
    'The app continues by itself as soon as the connection is back.',
    'कनेक्शन लौटते ही ऐप अपने आप चलने लगेगा।',
    'Aplikasi akan bersambung sendiri sebaik sahaja sambungan pulih.',
  ],
  'There is still no connection.': ['There is still no connection.', 'अभी भी कोई कनेक्शन नहीं है।', 'Masih tiada sambungan.'],
  'This page could not be opened. Check your connection and try again.': [
    'This page could not be opened. Check your connection and try again.',
    'यह पेज नहीं खुल सका। अपना कनेक्शन जाँचें और फिर से कोशिश करें।',
    'Halaman ini tidak dapat dibuka. Semak sambungan anda dan cuba lagi.',
  ],
  'Update the app': ['Update the app', 'ऐप अपडेट करें', 'Kemas kini aplikasi'],
  'This version can no longer be used. The new one is in the store.': [
    'This version can no longer be used. The new one is in the store.',
    'यह वर्शन अब काम नहीं करता। नया वर्शन स्टोर में है।',
    'Versi ini tidak boleh digunakan lagi. Versi baharu ada di gedung aplikasi.',
  ],
  'Get the update': ['Get the update', 'अपडेट पाएँ', 'Dapatkan kemas kini'],
  // The first pages. On the very first start they may show before the platform's own list of texts has loaded.
  'Find your next trade partner': ['Find your next trade partner', 'अपने व्यापार का सही साझेदार खोजें', 'Cari rakan niaga anda'],
  'Find partners, ship goods and get paid in one place.': [
    'Find partners, ship goods and get paid in one place.',
    'साझेदार खोजें, माल भेजें और भुगतान पाएँ, सब एक ही जगह।',
    'Cari rakan niaga, hantar barang dan terima bayaran di satu tempat.',
  ],
  'Log in or sign up': ['Log in or sign up', 'लॉग इन या साइन अप करें', 'Log masuk atau daftar'],
  'Continue as guest': ['Continue as guest', 'बिना लॉग इन किए देखें', 'Teruskan sebagai tetamu'],
  'What is your e-mail address?': ['What is your e\u2011mail address?', 'आपका ई-मेल पता क्या है?', 'Apakah alamat e-mel anda?'],
  'We send a six-digit code there. It logs you in, or starts your account. There is no password.': [
    'We send a six-digit code there. It logs you in, or starts your account. There is no password.',
    'हम इस पर छह अंकों का कोड भेजेंगे। उसी से आप लॉग इन करेंगे या नया खाता बनेगा। पासवर्ड की ज़रूरत नहीं।',
    'Kami hantar kod enam digit ke situ. Dengan kod itu anda log masuk atau membuka akaun. Tiada kata laluan.',
  ],
  'Send code': ['Send code', 'कोड भेजें', 'Hantar kod'],
  'What does the picture say?': ['What does the picture say?', 'तस्वीर में क्या लिखा है?', 'Apa yang tertulis pada gambar?'],
  // Responses of the platform on these pages
  'This code is not right. Please check it': [
    'This code is not right. Please check it',
    'यह कोड सही नहीं है। कृपया जाँचें',
    'Kod ini tidak betul. Sila semak',
  ],
  'Enter a valid e-mail address': ['Enter a valid e-mail address', 'सही ई-मेल पता लिखें', 'Masukkan alamat e-mel yang sah'],
  'We have sent a code to your e-mail address': [
    'We have sent a code to your e-mail address',
    'हमने आपके ई-मेल पर कोड भेजा है',
    'Kami telah menghantar kod ke e-mel anda',
  ],
  'This address is blocked. Please write to support': [
    'This address is blocked. Please write to support',
    'यह पता ब्लॉक है। कृपया मदद के लिए हमें लिखें',
    'Alamat ini disekat. Sila tulis kepada kami',
  ],
  'please enter captcha': ['please enter captcha', 'कृपया तस्वीर में लिखे अक्षर और अंक डालें', 'Sila taip huruf dan angka pada gambar'],
  'Type the letters and digits, so that we know you are a person.': [
    'Type the letters and digits, so that we know you are a person.',
    'अक्षर और अंक लिखें, ताकि हमें पता चले कि आप इंसान हैं।',
    'Taip huruf dan angka supaya kami tahu anda manusia.',
  ],
  // The name of the current language in that language
  English: ['English', 'हिन्दी', 'Melayu'],
  'Talk to us': ['Talk to us', 'हमसे बात करें', 'Bantuan'],
  'Trade routes between ports': ['Trade routes between ports', 'बंदरगाहों के बीच व्यापार के रास्ते', 'Laluan dagang antara pelabuhan'],
  'Next picture': ['Next picture', 'अगली तस्वीर', 'Gambar seterusnya'],
  'E-mail': ['E-mail', 'ई-मेल', 'E-mel'],
  'Email ID is required': ['Email ID is required', 'ई-मेल पता लिखें', 'E-mel diperlukan'],
  'Enter Valid Email Id ': ['Enter Valid Email Id ', 'सही ई-मेल पता लिखें', 'Masukkan e-mel yang sah'],
  'Enter the code': ['Enter the code', 'कोड डालें', 'Masukkan kod'],
  'Letters and digits to type': ['Letters and digits to type', 'लिखने के लिए अक्षर और अंक', 'Huruf dan digit untuk ditaip'],
  'That was not right. Type what the new picture says.': [
    'That was not right. Type what the new picture says.',
    'यह सही नहीं था। नई तस्वीर में जो लिखा है, वह लिखें।',
    'Itu tidak betul. Taip apa yang tertulis pada gambar baharu.',
  ],
  'I accept the': ['I accept the', 'मुझे स्वीकार हैं:', 'Saya terima'],
  'terms and conditions': ['terms and conditions', 'नियम और शर्तें', 'terma dan syarat'],
  'Kindly accept terms & conditions': ['Kindly accept terms & conditions', 'कृपया नियम और शर्तें स्वीकार करें', 'Sila terima terma dan syarat'],
  "You can't trigger otp now. Please wait for {seconds} seconds!": [
    "You can't trigger otp now. Please wait for {seconds} seconds!",
    'अभी नया कोड नहीं भेजा जा सकता। कृपया {seconds} सेकंड रुकें।',
    'Kod baharu belum boleh dihantar. Sila tunggu {seconds} saat.',
  ],
  'The connection is slow. We are still trying.': [
    'The connection is slow. We are still trying.',
    'कनेक्शन धीमा है। हम अब भी कोशिश कर रहे हैं।',
    'Sambungan perlahan. Kami masih mencuba.',
  ],
} satisfies Words;
