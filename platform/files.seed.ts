import { files, GOODS } from './files';
import { pdf } from './pdf';

const CERTIFICATE = pdf(['Certificate of origin', 'Goods: Turmeric finger, double polished', 'Quantity: 48 MT', 'Origin: India']);
const PACKING_LIST = pdf(['Packing list', 'Packed in bags of 50 kg']);

files.seed(() => [
  ...GOODS.map(name => ({ file_name: `${name}.svg`, mime: 'image/svg+xml', path: `src/assets/goods/${name}.svg` })),
  { file_name: 'certificate-of-origin.pdf', mime: 'application/pdf', bytes: CERTIFICATE },
  { file_name: 'lane.webm', mime: 'video/webm', path: 'platform/hosted/lane.webm' },
  { file_name: 'packing-list.pdf', mime: 'application/pdf', bytes: PACKING_LIST },
]);
