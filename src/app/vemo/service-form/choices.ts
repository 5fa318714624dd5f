/** The built-in options of the forms that request trade services. The values are sent as they are, and are also translation keys. */
export const YES_NO = ['Yes', 'No'];
export const INCOTERMS = [
  '(FOB) Free Onboard',
  '(CIF) Cost, Insurance, and Freight',
  '(CFR) Cost and Freight',
  '(EXW) Ex Works',
  '(DAP) Delivered At Place',
];
export const PACKINGS = ['Bags', 'Boxes', 'Bulk'];
export const STUFFING = ['At the factory', 'At the port'];
export const NONE = 'none-of-the-above';
export const PAPERWORK = ['customs-clearance', 'certificate-of-origin', 'phytosanitary-certificate', 'fumigation', 'cargo-insurance', NONE];
export const INSPECTIONS = ['inspection-quality', 'inspection-weight', 'inspection-packing', 'inspection-loading', 'inspection-laboratory'];

/** "(CIF) Cost, Insurance, and Freight" is "cif". */
export const incotermCode = (incoterm: string): string => /\((\w+)\)/.exec(incoterm)?.[1].toLowerCase() ?? '';
