/** Country ids that the services have fixed for good. Rules that hold in one country only test these. */
export const INDIA = '6091509ab0a4f304022c2574';
export const MALAYSIA = '6091509ab0a4f304022c2593';

/** The service that verifies businesses, which is the same in every country. */
export const BUSINESS_VERIFICATION = '631b267313c3661857a9ab2f';
