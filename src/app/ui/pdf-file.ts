import type { PDFDocumentLoadingTask, PDFDocumentProxy } from 'pdfjs-dist';

export type Pdf = PDFDocumentProxy;

/** What documents refer to without bringing it along: letters, the writings of Asia, readers for some scans. */
const SUPPLIES = { cMapUrl: 'cmaps', standardFontDataUrl: 'standard_fonts', wasmUrl: 'wasm', iccUrl: 'iccs' };

/** Opens a document. `close` ends it, also while it still opens. */
export function openPdf(content: Blob): { opened: Promise<Pdf>; close(): void } {
  // Reading a document is slow work, so a thread of its own does it.
  const thread = new Worker(new URL('./pdf.worker', import.meta.url), { type: 'module' });
  let task: PDFDocumentLoadingTask | undefined;
  const open = async (): Promise<Pdf> => {
    const [{ getDocument, PDFWorker }, data] = await Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), content.arrayBuffer()]);
    const supplies = Object.entries(SUPPLIES).map(([name, folder]) => [name, new URL(`assets/pdf/${folder}/`, document.baseURI).href]);
    task = getDocument({ data, worker: PDFWorker.create({ port: thread }), ...Object.fromEntries(supplies) });
    return task.promise;
  };
  return {
    opened: open(),
    close: () => void Promise.resolve(task?.destroy()).finally(() => thread.terminate()),
  };
}
