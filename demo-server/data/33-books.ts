/*
 * Sets up bookkeeping: payment methods shared by the companies, then accounts and journals for
 * each company, then the financial reports. Journals refer to accounts and payment methods, so
 * those come first. Reports select accounts by the leading digits of their codes, which ties the
 * sections below to the numbering in ACCOUNTS.
 */
import { companyRef, ofCompany } from '../areas/trade/company.ts';
import { created, only } from '../areas/trade/doc.ts';
import { add, type Seed } from '../seed.ts';

/**
 * The keys become refs such as account.bank, and the journals of type bank and cash find their
 * account by that key. The first digits of a code decide which report sections it falls into: 1101
 * belongs to '1' and to '11'.
 */
const ACCOUNTS = {
  cash: ['1101', 'Caja'],
  bank: ['1102', 'Bancos'],
  receivable: ['1201', 'Clientes'],
  tax_paid: ['1301', 'IVA pagado'],
  equipment: ['1501', 'Muebles y equipos'],
  depreciated: ['1502', 'Depreciación acumulada'],
  payable: ['2101', 'Proveedores'],
  tax_due: ['2201', 'IVA cobrado'],
  wages_due: ['2301', 'Beneficios sociales por pagar'],
  capital: ['3101', 'Capital social'],
  income: ['4101', 'Honorarios y ventas'],
  expense: ['5101', 'Suministros y servicios'],
  wages: ['5201', 'Beneficios sociales'],
  depreciation: ['5301', 'Depreciación'],
} as const;

/** Type, name, code, and whether a posted entry may be cancelled. */
const JOURNALS = [
  ['sale', 'Facturas de clientes', 'FAC', false],
  ['purchase', 'Facturas de proveedores', 'PROV', true],
  ['bank', 'Banco', 'BAN', false],
  ['cash', 'Caja', 'CAJA', true],
  ['general', 'Operaciones varias', 'VAR', true],
] as const;

/**
 * Several code groups are parted by a space, as in '4 5'. A sign of -1 turns round groups that
 * normally carry a credit balance, so that they show as positive amounts.
 */
const section = (name: string, account_codes: string, sign = 1) => ({ name, account_codes, sign });
const total = (...about: Parameters<typeof section>) => ({ ...section(...about), display_detail: 'no_detail' });

export default ((env) => {
  const method = (key: string, name: string, code: string, payment_type: string) =>
    add(env, 'account.payment.method', { name, code, payment_type }, `payment_method.${key}`);
  const inbound = method('inbound', 'Manual', 'manual', 'inbound');
  const outbound = method('outbound', 'Manual', 'manual', 'outbound');
  const cheque = method('cheque', 'Cheque', 'check_printing', 'outbound');

  // Within a company the accounts go in before the journals, because ofCompany looks up the bank
  // and cash accounts by ref.
  for (const company_id of env.search('res.company')) {
    const main = company_id === env.ref('base.main_company');
    for (const [role, [code, name]] of Object.entries(ACCOUNTS))
      add(env, 'account.account', { code, name, company_id }, companyRef(`account.${role}`, company_id));
    for (const [type, name, code, update_posted] of JOURNALS) {
      // For other types this is false, and spreading false adds no keys. Bank journals can also
      // pay by cheque, cash journals cannot.
      const money = (type === 'bank' || type === 'cash') && {
        default_debit_account_id: ofCompany(env, `account.${type}`, company_id),
        inbound_payment_method_ids: only([inbound]),
        outbound_payment_method_ids: only(type === 'bank' ? [outbound, cheque] : [outbound]),
      };
      // The second company's bank journal becomes 'Banco (Propiedades)' with the code 'BAN-P'.
      const names = main ? { name, code } : { name: `${name} (Propiedades)`, code: `${code}-P` };
      const values = { ...names, type, update_posted, company_id, ...money };
      add(env, 'account.journal', values, companyRef(`journal.${type}`, company_id));
    }
  }

  // the app knows two reports by their ids: profit and loss is 1, the balance sheet 4
  const report = (name: string, have_menu: boolean, sections: Record<string, unknown>[]) =>
    add(env, 'account.financial.report', { name, have_menu, children_ids: created(sections) });
  // The order fixes the ids: this report takes 1 and its two sections 2 and 3, which leaves 4 for
  // the balance sheet. A third section in this list would push that to 5.
  const result = report('Estado de resultados', true, [section('Ingresos', '4', -1), section('Gastos', '5')]);
  report('Balance general', true, [
    section('Activo', '1'),
    section('Pasivo', '2', -1),
    section('Patrimonio', '3', -1),
    total('Resultado acumulado', '4 5', -1),
    total('Pasivo, patrimonio y resultado', '2 3 4 5', -1),
  ]);
  // Belongs to the first report but is added after the balance sheet, so that it doesn't take the
  // id 4.
  add(env, 'account.financial.report', { ...total('Resultado', '4 5', -1), parent_id: result });
  report('Efectivo y cartera', false, [
    section('Efectivo', '11'),
    section('Por cobrar', '12'),
    section('Por pagar', '21', -1),
  ]);
  // With balances as debit minus credit, 15 collected and 6 paid give -15 + 6 = -9, and the sign
  // makes that 9 to pay.
  report('Resumen del IVA', false, [
    section('Cobrado', '22', -1),
    section('Pagado', '13'),
    total('A pagar', '22 13', -1),
  ]);
}) satisfies Seed;
