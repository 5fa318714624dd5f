import type { Words } from '../words';

/** The home, its prompts, notifications, the e-card, search and profile views. */
export default {
  'search-for': ['Search for', 'खोजें:', 'Cari'],
  'waiting-for-you': ['Waiting for you', 'आपका इंतज़ार है', 'Menunggu anda'],
  'one-task-needs-your-answer': ['1 task needs your answer', '1 काम को आपके जवाब की ज़रूरत है', '1 tugas perlukan jawapan anda'],
  'tasks-need-your-answer': ['{count} tasks need your answer', '{count} कामों को आपके जवाब की ज़रूरत है', '{count} tugas perlukan jawapan anda'],
  'tasks-text': [
    'Orders to confirm and delivery notes to receive.',
    'ऑर्डर की पुष्टि और डिलीवरी नोट की प्राप्ति।',
    'Pesanan untuk disahkan dan nota penghantaran untuk diterima.',
  ],
  'open-tasks': ['Open tasks', 'काम खोलें', 'Buka tugas'],
  'pending-tasks': ['Tasks', 'काम', 'Tugas'],

  'your-money': ['Your money', 'आपका पैसा', 'Wang anda'],
  wallet: ['Wallet', 'वॉलेट', 'Dompet'],
  'trade-credit': ['Trade credit', 'व्यापार ऋण', 'Kredit dagangan'],
  invest: ['Invest', 'निवेश', 'Labur'],
  'invest-text': ['Earn on money that is idle', 'खाली पड़े पैसे से कमाएँ', 'Jana pulangan daripada wang terbiar'],
  active: ['Active', 'चालू', 'Aktif'],
  'approved-limit': ['Approved limit', 'स्वीकृत सीमा', 'Had diluluskan'],
  'apply-now': ['Apply now', 'अभी आवेदन करें', 'Mohon sekarang'],
  'lender-is-checking': ['Lender is checking', 'ऋणदाता जाँच रहा है', 'Pemberi pinjaman sedang menyemak'],
  'not-approved': ['Not approved', 'स्वीकृत नहीं', 'Tidak diluluskan'],

  'in-demand-now': ['In demand now', 'अभी इनकी माँग है', 'Permintaan semasa'],
  'add-to-your-business': ['Add to your business', 'अपने कारोबार में जोड़ें', 'Tambah pada perniagaan anda'],
  'post-demand': ['Post requirement', 'ज़रूरत डालें', 'Siar keperluan'],
  'add-products': ['Add products', 'उत्पाद जोड़ें', 'Tambah produk'],
  'add-your-orders': ['Add an order', 'ऑर्डर जोड़ें', 'Tambah pesanan'],
  loans: ['Apply for a loan', 'ऋण के लिए आवेदन करें', 'Mohon pinjaman'],
  'apply-for-funding': ['Apply for funding', 'वित्त के लिए आवेदन करें', 'Mohon pembiayaan'],
  'success-stories': ['Success stories', 'सफलता की कहानियाँ', 'Kisah kejayaan'],
  'your-account-manager': ['Your account manager', 'आपके खाता प्रबंधक', 'Pengurus akaun anda'],
  'call-me-back': ['Call me back', 'मुझे कॉल करें', 'Hubungi saya semula'],

  'no-notifications': ['No notifications yet', 'अभी कोई सूचना नहीं', 'Belum ada pemberitahuan'],
  'no-notifications-text': [
    'Answers to your requirements and orders appear here.',
    'आपकी ज़रूरतों और ऑर्डर के जवाब यहाँ दिखेंगे।',
    'Jawapan kepada keperluan dan pesanan anda muncul di sini.',
  ],
  'mark-all-as-read': ['Mark all as read', 'सभी को पढ़ा हुआ करें', 'Tanda semua sebagai dibaca'],

  'recent-searches': ['Recent searches', 'हाल की खोजें', 'Carian terkini'],
  suggestions: ['Suggestions', 'सुझाव', 'Cadangan'],
  'send-proposal': ['Send proposal', 'प्रस्ताव भेजें', 'Hantar cadangan'],
  'send-enquiry': ['Send enquiry', 'पूछताछ भेजें', 'Hantar pertanyaan'],
  'proposal-sent': ['Proposal sent', 'प्रस्ताव भेजा गया', 'Cadangan dihantar'],
  'enquiry-sent': ['Enquiry sent', 'पूछताछ भेजी गई', 'Pertanyaan dihantar'],
  connect: ['Connect', 'जुड़ें', 'Berhubung'],
  connected: ['Connected', 'जुड़े हुए', 'Berhubung'],
  pending: ['Pending', 'लंबित', 'Menunggu'],

  'views-in-the-last-days': ['Views in the last {days} days', 'पिछले {days} दिनों में देखा गया', 'Paparan dalam {days} hari lepas'],
  'nobody-looked-yet': ['Nobody has looked yet', 'अभी किसी ने नहीं देखा', 'Belum ada yang melihat'],
  'business-card': ['Business card', 'बिज़नेस कार्ड', 'Kad perniagaan'],
  'scan-to-see-my-business': ['Scan to see my business', 'मेरा कारोबार देखने के लिए स्कैन करें', 'Imbas untuk melihat perniagaan saya'],
  'are-you-importer-or-exporter': ['Do you import or export?', 'आप आयात करते हैं या निर्यात?', 'Anda mengimport atau mengeksport?'],
  'invoices-to-acknowledge': ['Paid invoices to acknowledge', 'पुष्टि के लिए चुकाए गए बिल', 'Invois dibayar untuk diakui'],
  acknowledge: ['Acknowledge', 'पुष्टि करें', 'Akui'],
} satisfies Words;
