/** Country ids that the services have fixed for good. Rules that hold in one country only test these. */
export const INDIA = '6091509ab0a4f304022c2574';
export const MALAYSIA = '6091509ab0a4f304022c2593';
