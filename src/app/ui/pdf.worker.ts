// The worker in which `pdf-file.ts` reads PDFs: the build makes a file of its own from this one.
import 'pdfjs-dist/legacy/build/pdf.worker.min.mjs';
