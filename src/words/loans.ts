import type { Words } from '@app/records/lists';

/** Trade loans, and what their lenders need from the business. */
export default {
  'lender-needs-papers': ['Your lender needs something', 'आपके ऋणदाता को कुछ चाहिए', 'Pemberi pinjaman anda memerlukan sesuatu'],
  'lender-needs-papers-text': [
    'A document, a signature or your consent is missing. Complete it, so that you can pay sellers from your credit line.',
    'कोई दस्तावेज़, हस्ताक्षर या आपकी सहमति बाकी है। इसे पूरा करें, ताकि आप क्रेडिट लाइन से विक्रेताओं को भुगतान कर सकें।',
    'Dokumen, tandatangan atau persetujuan anda belum ada. Lengkapkannya supaya anda boleh membayar penjual daripada talian kredit anda.',
  ],
  'see-what-is-missing': ['See what is missing', 'देखें क्या बाकी है', 'Lihat apa yang belum ada'],

  'video-kyc': ['A short video call', 'एक छोटी वीडियो कॉल', 'Panggilan video yang singkat'],
  'video-kyc-text': [
    'Your lender sees you and your documents on video to make sure that it is you. Have these ready:',
    'ऋणदाता वीडियो पर आपको और आपके दस्तावेज़ देखकर पहचान की पुष्टि करता है। ये तैयार रखें:',
    'Pemberi pinjaman melihat anda dan dokumen anda melalui video untuk mengesahkan identiti anda. Sediakan:',
  ],
  'video-kyc-papers': ['Your PAN card, the original', 'आपका मूल पैन कार्ड', 'Kad PAN asal anda'],
  'video-kyc-light': ['A quiet and bright place', 'शांत और रोशनी वाली जगह', 'Tempat yang senyap dan terang'],
  'video-kyc-connection': ['A good connection', 'अच्छा इंटरनेट', 'Sambungan yang baik'],

  'buyer-has-to-agree': ['Paid sooner if the buyer agrees', 'खरीदार माने तो भुगतान पहले', 'Dibayar awal jika pembeli setuju'],
  'lender-will-pay-you': ['The lender pays you', 'ऋणदाता आपको भुगतान करता है', 'Pemberi pinjaman membayar anda'],
  'loan-approved': ['Loan approved', 'लोन मंज़ूर', 'Pinjaman diluluskan'],
} satisfies Words;
