import type { Words } from '@app/records/lists';

/** Reviews that businesses write about each other. */
export default {
  'one-review': ['1 review', '1 समीक्षा', '1 ulasan'],
  'count-reviews': ['{count} reviews', '{count} समीक्षाएँ', '{count} ulasan'],
  'see-all-count': ['See all {count}', 'सभी {count} देखें', 'Lihat semua {count}'],
  'what-partners-say': ['What partners say', 'साझेदार क्या कहते हैं', 'Kata rakan niaga'],
  'no-reviews': ['No reviews yet', 'अभी कोई समीक्षा नहीं', 'Belum ada ulasan'],
  'no-reviews-text': [
    'Have you traded with this business? Others would like to know how it went.',
    'क्या आपने इस कंपनी के साथ व्यापार किया है? दूसरे जानना चाहेंगे कि कैसा रहा।',
    'Pernah berniaga dengan perniagaan ini? Yang lain ingin tahu pengalaman anda.',
  ],
  'no-own-reviews-text': [
    'What your partners say about you appears here.',
    'आपके साझेदार आपके बारे में जो कहेंगे, वह यहाँ दिखेगा।',
    'Kata rakan niaga tentang anda dipaparkan di sini.',
  ],
  'reviews-failed': ['The reviews did not load', 'समीक्षाएँ लोड नहीं हुईं', 'Ulasan tidak dapat dimuatkan'],
  'review-inactive': ['Not active', 'सक्रिय नहीं', 'Tidak aktif'],
  'your-review': ['Your review', 'आपकी समीक्षा', 'Ulasan anda'],
  'your-reply': ['Your reply', 'आपका जवाब', 'Balasan anda'],
  'reply-of-the-business': ['Reply of the business', 'कंपनी का जवाब', 'Balasan perniagaan'],
  'business-has-replied': ['The business has replied.', 'कंपनी ने जवाब दिया है।', 'Perniagaan ini sudah membalas.'],
  reply: ['Reply', 'जवाब दें', 'Balas'],
  'Edit Review': ['Edit review', 'समीक्षा बदलें', 'Ubah ulasan'],

  'write-a-review': ['Write a review', 'समीक्षा लिखें', 'Tulis ulasan'],
  'edit-your-review': ['Edit your review', 'अपनी समीक्षा बदलें', 'Ubah ulasan anda'],
  'you-have-reviewed': ['You have reviewed this business.', 'आप इस कंपनी की समीक्षा कर चुके हैं।', 'Anda sudah mengulas perniagaan ini.'],
  'how-was-the-trade': ['How was it to trade with them?', 'इनके साथ व्यापार कैसा रहा?', 'Bagaimana berniaga dengan mereka?'],
  'what-others-should-know': ['What should others know?', 'दूसरों को क्या पता होना चाहिए?', 'Apa yang patut diketahui orang lain?'],
  'publish-review': ['Publish review', 'समीक्षा प्रकाशित करें', 'Terbitkan ulasan'],
  'save-changes': ['Save changes', 'बदलाव सहेजें', 'Simpan perubahan'],
  'Review Added successfully': ['Review Added successfully', 'समीक्षा जोड़ी गई', 'Ulasan ditambah'],
  'Review Updated successfully': ['Review Updated successfully', 'समीक्षा बदली गई', 'Ulasan dikemas kini'],

  'reply-to-review': ['Reply to review', 'समीक्षा का जवाब', 'Balas ulasan'],
  'everybody-reads-your-reply': [
    'Everybody who sees the review reads your reply.',
    'समीक्षा देखने वाला हर कोई आपका जवाब पढ़ेगा।',
    'Sesiapa yang melihat ulasan ini akan membaca balasan anda.',
  ],
  'send-reply': ['Send reply', 'जवाब भेजें', 'Hantar balasan'],
  'Reply Added successfully': ['Reply Added successfully', 'जवाब जोड़ा गया', 'Balasan ditambah'],
  'Reply Updated successfully': ['Reply Updated successfully', 'जवाब बदला गया', 'Balasan dikemas kini'],

  'ratings-in-detail': ['Ratings in detail', 'रेटिंग विस्तार से', 'Penilaian terperinci'],
  'no-ratings': ['Nobody has given stars yet.', 'अभी किसी ने स्टार नहीं दिए हैं।', 'Belum ada yang memberi bintang.'],
  'Everything as agreed': ['Everything as agreed', 'सब कुछ तय के मुताबिक', 'Semuanya seperti dipersetujui'],
  'On time': ['On time', 'समय पर', 'Tepat masa'],
  Communication: ['Communication', 'बातचीत', 'Komunikasi'],

  'business-report': ['Business report', 'कंपनी की रिपोर्ट', 'Laporan perniagaan'],
  'business-report-text': [
    'Know more before you trade. Each report takes one credit.',
    'व्यापार से पहले और जानें। हर रिपोर्ट में एक क्रेडिट लगता है।',
    'Ketahui lebih lanjut sebelum berniaga. Setiap laporan menggunakan satu kredit.',
  ],
  'sample-report-text': [
    'This is the report on your own business, as others see it.',
    'यह आपकी अपनी कंपनी है, जैसा दूसरे इसे पढ़ते हैं।',
    'Ini perniagaan anda sendiri, seperti yang dibaca pihak lain.',
  ],
  'see-a-sample': ['See a sample', 'नमूना देखें', 'Lihat contoh'],
} satisfies Words;
