import type { Area } from '../area.ts';
import { refuse } from '../orm/errors.ts';
import { onRecords } from '../orm/methods.ts';
import { ownRecords } from '../orm/rules.ts';
import { commentOffer } from './offers.ts';
import { CLOSE, Doc } from './trade/doc.ts';

const WIZARD = 'social.crm.renegotiate.wizard';

/** Making the wizard has changed and added lines already; those that it does not hold go, and the client is asked anew. */
function renegotiate(wizard: Doc) {
  const { env } = wizard;
  const offer = new Doc(env, 'sale.order', wizard.get('offer_id'));
  if (!offer.is('state', 'offer', 'offer_confirm')) throw refuse.user('Solo se puede renegociar una oferta abierta.');
  const kept = wizard.get<number[]>('line_ids');
  env.unlink(
    'sale.order.line',
    offer.get<number[]>('order_line').filter((line) => !kept.includes(line)),
  );
  offer.write({ state: 'offer' });
  commentOffer(env, offer.id, wizard.text('comment'), !env.context.no_send_social_notify && offer.get('partner_id'));
}

export default {
  models: {
    [WIZARD]: {
      rule: ownRecords,
      fields: { offer_id: { required: true } },
      methods: {
        renegotiate: onRecords('', (env, [id = 0]) => {
          env.check(WIZARD, 'write', [id]);
          renegotiate(new Doc(env, WIZARD, id));
          return CLOSE;
        }),
      },
    },
  },
} satisfies Area;
