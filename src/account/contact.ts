/** Who runs the service and where to reach them. Placeholders that belong to nobody: put the real ones here. */
export const company = 'Orvane S. A.';
export const site = 'orvane.example.com';
export const mailAddress = 'hola@orvane.example.com';
export const phoneNumber = { shown: '(+593) 100 555 010', dialled: '+593100555010' };
export const networks = {
  facebook: 'https://facebook.example.com/orvane',
  twitter: 'https://twitter.example.com/orvane',
  linkedin: 'https://linkedin.example.com/company/orvane',
  // the service is not there yet
  googlePlus: '',
  youtube: '',
};
