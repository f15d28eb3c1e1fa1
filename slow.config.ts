import base from './playwright.config';
export default { ...base, timeout: 400_000, expect: { timeout: 60_000 }, retries: 0 };
