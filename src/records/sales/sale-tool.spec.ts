import { SaleTool } from './sale-tool';

afterEach(() => vi.unstubAllEnvs());

it.each([
  ['Europe/Madrid', '2018-03-05T10:45:00Z', '2018-03-05 09:45:00'],
  ['Europe/Madrid', '2018-03-05T10:45:00', '2018-03-05 09:45:00'],
  ['America/Guayaquil', '2018-03-05T10:45:00Z', '2018-03-05 15:45:00'],
  ['America/Guayaquil', '2018-03-05T22:45', '2018-03-06 03:45:00'],
  ['America/Guayaquil', false, false],
])('in %s the order date %s is written as %s', (zone, date_order, written) => {
  vi.stubEnv('TZ', zone);
  expect(SaleTool.repairSaleToSave({ date_order })).toEqual({ date_order: written });
});

it('names the customer by id, for an invoice also salesperson and team, and leaves the record alone', () => {
  const record = { partner_id: [7, 'Ana'], user_id: [2, 'Lucía'], team_id: false, ids: { lines: [1] } };
  const before = structuredClone(record);
  const sale = SaleTool.repairSaleToSave(record);
  expect(sale).toEqual({ ...before, partner_id: 7 });
  expect(sale.ids).not.toBe(record.ids);
  expect(SaleTool.repairInvoicesToSave(record)).toEqual({ ...before, partner_id: 7, user_id: 2 });
  expect(record).toEqual(before);
});
