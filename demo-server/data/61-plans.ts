/*
 * Seeds the demo data for paid plans: six plan records, seven subscriptions held by one user, and
 * two payment acquirers. Plans are created first because each subscription points to the record
 * that its plan's row produced. A subscription is then built up step by step, going through
 * placeOrder and activate where its row calls for them, and gets its listed state at the end.
 */
import { activate, placeOrder } from '../areas/plans.ts';
import { Doc } from '../areas/trade/doc.ts';
import { day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';

/**
 * Shown only on plans with an activation price above 0, which here are the rows at index 1, 4 and
 * 5.
 */
const FOOTER = '<p>Los primeros <b>15 días</b> son gratis. Puedes cancelar antes de cada renovación.</p>';

// prettier-ignore
const PLANS = [
  { name: 'Plan Inicial', list_price: 19, activation_price: 0, percent: 0, type_day: 'months', has: ['Perfil en el directorio', 'Hasta 5 servicios publicados'] },
  { name: 'Plan Profesional', list_price: 59, activation_price: 25, percent: 8, type_day: 'months', has: ['Perfil destacado en el directorio', 'Servicios sin límite', 'Respuesta a las solicitudes de la red', 'CRM y cotizaciones para 5 personas'] },
  { name: 'Plan Comunidad', list_price: 79, activation_price: 0, percent: 0, type_day: 'months', has: ['Una comunidad propia', 'Eventos con inscripción'] },
  { name: 'Plan Destacado', list_price: 95, activation_price: 0, percent: 0, type_day: 'weeks', has: ['Tu firma en la portada', 'Anuncios en el muro'] },
  { name: 'Plan Internacional', list_price: 149, activation_price: 60, percent: 6, type_day: 'months', has: ['Solicitudes de otros países', 'Perfil en dos idiomas'] },
  { name: 'Plan Corporativo', list_price: 1290, activation_price: 120, percent: 5, type_day: 'years', has: ['Varias oficinas y compañías', 'Toda la gestión: ventas, compras y contabilidad', 'Soporte prioritario'] },
];

/** Plan, state and days since it became active. Lucía has one in each state, and the second plan is free to be started. */
const SUBSCRIPTIONS: [number, string, number?][] = [
  [0, 'expired', 400],
  [1, 'canceled'],
  [0, 'register_data'],
  [2, 'payment'],
  [3, 'wait_pay_confirmation'],
  [4, 'wait_confirmation'],
  [5, 'active', 120],
];

/**
 * Rows in SUBSCRIPTIONS name their plan by its index in PLANS, so inserting or reordering plans
 * silently moves subscriptions to other plans unless those numbers change too. The satisfies
 * clause checks the function against Seed without replacing its inferred type.
 */
export default ((env) => {
  // Takes percent and has out of the row because they are stored under other names; the remaining
  // keys are spread in unchanged and so must already be field names of the record. The list items
  // are joined with an empty separator, since an array put straight into the template would show
  // commas between them. The footer is false, not an empty text, when there is no activation
  // price: Plan Inicial with 0 gets false, Plan Profesional with 25 gets FOOTER. The results keep
  // the order of PLANS.
  const plans = PLANS.map(({ percent, has, ...plan }) =>
    add(env, 'subscription.plan', {
      ...plan,
      website_revenue_percent: percent,
      website_description: `<p>El plan incluye:</p><ul>${has.map((item) => `<li>${item}</li>`).join('')}</ul>`,
      footer_description: plan.activation_price > 0 && FOOTER,
    }),
  );
  const user_id = env.ref('user.lucia@example.com');
  // The age is optional and given only for the expired row (400) and the active one (120).
  for (const [place, state, age] of SUBSCRIPTIONS) {
    // The period unit comes from the constant row, not from the created record: place 3 gives
    // 'weeks', place 5 gives 'years'. The exclamation mark only quiets the type checker; an index
    // outside PLANS would still throw here.
    const { type_day } = PLANS[place]!;
    const subscription = Doc.create(env, 'subscription.subscription', { user_id, plan_id: plans[place], type_day });
    // Five of the seven rows go through placeOrder; 'register_data' and 'wait_confirmation' stay
    // without that step. A state newly added to SUBSCRIPTIONS gets it by default, unless it is
    // listed here.
    if (!['register_data', 'wait_confirmation'].includes(state)) placeOrder(subscription);
    // The age counts backwards, so 120 is passed as day(-120). An age of 0 would be skipped just
    // like a missing one, because the test is for truthiness.
    if (age) activate(subscription, day(-age));
    // Written last so that the state from the row wins over whatever the earlier steps leave
    // behind. The expired subscription depends on this: it goes through activate like the active
    // one and must still end as 'expired'.
    subscription.write({ state });
  }

  // One acquirer is published and the other is not, so the demo holds both values of the flag.
  add(env, 'payment.acquirer', { name: 'Pago en la oficina', provider: 'manual', website_published: true });
  add(env, 'payment.acquirer', { name: 'Pasarela en pruebas', provider: 'placetopay', website_published: false });
}) satisfies Seed;
