import type { PDFDocumentLoadingTask, PDFDocumentProxy } from 'pdfjs-dist';

export type Pdf = PDFDocumentProxy;

/** Data that PDFs may need but don't contain: character maps for Asian scripts, standard fonts, decoders for some scans. */
const PDF_RESOURCES = { cMapUrl: 'cmaps', standardFontDataUrl: 'standard_fonts', wasmUrl: 'wasm', iccUrl: 'iccs' };

/** Opens a PDF. `close` closes it, or cancels the opening. */
export function openPdf(content: Blob): { opened: Promise<Pdf>; close(): void } {
  // Parsing a PDF is slow, so it runs in a worker.
  const thread = new Worker(new URL('./pdf.worker', import.meta.url), { type: 'module' });
  let task: PDFDocumentLoadingTask | undefined;
  const open = async (): Promise<Pdf> => {
    const [{ getDocument, PDFWorker }, data] = await Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), content.arrayBuffer()]);
    const addresses = Object.entries(PDF_RESOURCES).map(([name, folder]) => [
      name,
      new URL(`assets/pdf/${folder}/`, document.baseURI).href,
    ]);
    task = getDocument({ data, worker: PDFWorker.create({ port: thread }), ...Object.fromEntries(addresses) });
    return task.promise;
  };
  return {
    opened: open(),
    close: () => void Promise.resolve(task?.destroy()).finally(() => thread.terminate()),
  };
}
