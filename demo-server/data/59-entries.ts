import { draftEntry, postEntry } from '../areas/entries.ts';
import { postPayment } from '../areas/payments.ts';
import { ofCompany } from '../areas/trade/company.ts';
import { Doc } from '../areas/trade/doc.ts';
import { day, spanLabel } from '../orm/dates.ts';
import type { Seed } from '../seed.ts';

/** What the accountant books by hand: the capital, and each month's depreciation and provisions. */
export default ((env) => {
  const [main, second] = [env.ref('base.main_company'), env.ref('company.properties')];
  const book = (company: number, age: number, ref: string, balances: Record<string, number>, more = {}) =>
    draftEntry(
      env,
      {
        journal_id: ofCompany(env, 'journal.general', company),
        date: day(-age),
        ref,
        tipo_comprobante: 'Diario',
        ...more,
      },
      Object.entries(balances).map(([role, balance]) => ({
        account_id: ofCompany(env, `account.${role}`, company),
        name: ref,
        balance,
      })),
    );

  postEntry(book(main, 440, 'Aporte de los socios', { bank: 18_000, cash: 1500, equipment: 10_500, capital: -30_000 }));
  postEntry(book(second, 430, 'Aporte de los socios', { bank: 8000, capital: -8000 }));
  for (let months = 13; months >= 0; months--) {
    const age = Math.round(months * 30.5);
    const month = spanLabel(day(-age), 'month', 'es_ES');
    postEntry(book(main, age, `Depreciación de ${month}`, { depreciation: 87.5, depreciated: -87.5 }));
    const provision = book(
      main,
      age,
      `Provisión de ${month}`,
      { wages: 410, wages_due: -410 },
      {
        partner_id: env.ref('firm.andrade'),
        other_info: 'Décimos y vacaciones del personal, según la nómina del mes.',
      },
    );
    if (months) postEntry(provision);
  }
  book(main, 9, 'Arqueo de caja, por cuadrar', { expense: 12.4, cash: -12 });

  postPayment(
    Doc.create(env, 'account.payment', {
      payment_type: 'transfer',
      partner_type: 'supplier',
      partner_id: env.ref('firm.andrade'),
      journal_id: ofCompany(env, 'journal.bank', main),
      destination_journal_id: ofCompany(env, 'journal.cash', main),
      payment_method_id: env.ref('payment_method.outbound'),
      amount: 600,
      payment_date: day(-12),
      communication: 'Reposición de la caja chica',
    }),
  );
}) satisfies Seed;
