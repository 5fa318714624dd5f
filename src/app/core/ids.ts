/** Country ids, which never change. Rules that apply in only one country compare with these. */
export const INDIA = '6091509ab0a4f304022c2574';
export const MALAYSIA = '6091509ab0a4f304022c2593';

/** The id of the business verification service, the same in every country. */
export const BUSINESS_VERIFICATION = '631b267313c3661857a9ab2f';
