import { ofCompany } from '../areas/trade/company.ts';
import { assign, draftTransfer, finish, finishAll } from '../areas/transfers.ts';
import { ago, hoursAfter } from '../orm/dates.ts';
import type { Row } from '../orm/store.ts';
import type { Seed } from '../seed.ts';
import { atWork, talk } from './trade/steps.ts';

/** The transfers that no order has made. */
export default ((env) => {
  const transfer = (code: string, date: string, origin: string, goods: Record<string, number>, more: Row = {}) =>
    draftTransfer(
      env,
      {
        picking_type_id: ofCompany(env, `picking_type.${code}`, env.ref('base.main_company')),
        partner_id: env.ref(code === 'internal' ? 'firm.andrade' : 'firm.cevallos'),
        date,
        min_date: hoursAfter(date, 24),
        origin,
        ...more,
      },
      Object.entries(goods).map(([key, product_uom_qty]) => ({
        product_id: env.ref(`product.${key}`),
        product_uom_qty,
      })),
    );
  const RESTOCK = 'Reposición de recepción';

  for (const age of [75, 44, 13])
    finishAll(transfer('internal', atWork(age, age), RESTOCK, { folder: 10, coffee: 2 }), atWork(age - 1, age));
  const transit = { location_dest_id: env.ref('location.transit') };
  finishAll(transfer('internal', atWork(2, 0), 'Envío a Propiedades', { box: 12 }, transit), atWork(1, 0));
  const onward = { location_id: env.ref('location.desk'), state: 'waiting' };
  transfer('internal', atWork(1, 1), 'Sala de reuniones', { pens: 1 }, onward)
    .list('move_lines')[0]!
    .write({ state: 'waiting' });

  // more left the house than the books knew of
  const overdrawn = transfer('outgoing', atWork(18, 0), 'Obsequio de aniversario', { binder: 3 });
  assign(overdrawn);
  overdrawn.list('pack_operation_ids')[0]!.write({ qty_done: 3 });
  finish(overdrawn, atWork(17, 0));

  transfer('incoming', atWork(4, 1), 'Devolución de un préstamo', { box: 5 });
  transfer('outgoing', atWork(4, 2), 'Muestras', { guide: 2 });
  transfer('internal', atWork(5, 0), 'Por definir', {});

  const ready = transfer('internal', ago({ minutes: 55 }), RESTOCK, { minutes: 4, coffee: 1.5 });
  assign(ready);
  talk(ready, ['En recepción ya no queda café.']);
  // last, so that the first move of the list is one of today, with its quants
  finishAll(transfer('internal', ago({ minutes: 90 }), RESTOCK, { folder: 6, token: 2 }), ago({ minutes: 60 }));
}) satisfies Seed;
