import type { Words } from '@app/records/lists';

/** Repaying a trade loan. */
export default {
  'below-amount-from-wallet': [
    'Below INR {amount} you pay from your wallet',
    'INR {amount} से कम हो तो वॉलेट से चुकाएँ',
    'Di bawah INR {amount} anda membayar daripada dompet',
  ],
  'too-little': ['Enter 1 or more', '1 या ज़्यादा लिखें', 'Masukkan 1 atau lebih'],
  'for-loan': ['for loan {number}', 'लोन {number} के लिए', 'untuk pinjaman {number}'],
  'you-confirm-with-a-code': ['You confirm with a code', 'कोड से पुष्टि करें', 'Anda mengesahkan dengan kod'],
  'online-at-your-bank': ['Online, at your bank', 'ऑनलाइन, अपने बैंक में', 'Dalam talian, di bank anda'],
  'in-bank-window': ['You pay on your bank’s page', 'बैंक के पेज पर चुकाएँ', 'Anda membayar di laman bank anda'],
  'too-many-decimals': [
    'This amount has too many decimals',
    'इस राशि में दशमलव के बाद बहुत ज़्यादा अंक हैं',
    'Amaun ini mempunyai terlalu banyak tempat perpuluhan',
  ],
  'from-amount-in-bank-window': [
    'From INR {amount}. You pay on the next page',
    'INR {amount} से। अगले पेज पर चुकाएँ',
    'Dari INR {amount}. Anda membayar di halaman seterusnya',
  ],
  'repayment-being-confirmed': ['Your payment is being confirmed', 'आपके भुगतान की पुष्टि हो रही है', 'Bayaran anda sedang disahkan'],
  'repayment-being-confirmed-text': [
    'Your bank has taken {amount}. The lender has not confirmed it yet. Please don’t pay again.',
    'आपके बैंक ने {amount} ले लिए हैं। ऋणदाता को अभी इसकी खबर नहीं मिली है। कृपया दोबारा न चुकाएँ।',
    'Bank anda telah mengambil {amount}. Pemberi pinjaman belum dimaklumkan. Sila jangan bayar lagi.',
  ],
  'repayment-is-being-booked': ['Repayment being processed', 'चुकौती प्रोसेस हो रही है', 'Bayaran sedang diproses'],
  'repay-the-loan': ['Repay the loan', 'लोन चुकाएँ', 'Bayar balik pinjaman'],
  'you-pay-whom': ['You pay {name}', 'आप {name} को चुका रहे हैं', 'Anda membayar {name}'],
  'payment-successfully': ['Repayment made', 'चुकौती हो गई', 'Bayaran balik dibuat'],
  'payment-has-been-made': [
    'The payment of {amount} to {name} has been made securely.',
    '{name} को {amount} का भुगतान सुरक्षित रूप से हो गया।',
    'Bayaran {amount} kepada {name} telah dibuat dengan selamat.',
  ],
  'transfer-into-wallet-text': [
    'Transfer money from your bank to this account. It is in your wallet within minutes.',
    'अपने बैंक से इस खाते में पैसा भेजें। कुछ ही मिनटों में वह आपके वॉलेट में होगा।',
    'Pindahkan wang dari bank anda ke akaun ini. Ia berada dalam dompet anda dalam beberapa minit.',
  ],
  'bank-code': ['Bank code (IFSC)', 'बैंक कोड (IFSC)', 'Kod bank (IFSC)'],
  'call-for-help': ['Help: {number}', 'मदद: {number}', 'Bantuan: {number}'],
} satisfies Words;
