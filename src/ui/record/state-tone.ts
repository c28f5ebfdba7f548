export type Tone = 'info' | 'success' | 'warning' | 'danger';

const STATES: Readonly<Record<Tone, readonly string[]>> = {
  info: ['sent', 'toapprove', 'sale', 'purchase', 'assigned', 'qualified', 'negotiation'],
  success: ['approved', 'open', 'done', 'won', 'paid', 'offer_confirm'],
  warning: [
    'pending',
    'new',
    'proposition',
    'confirmed',
    'waiting',
    'partially_available',
    'offer',
    'on_hold',
    'wait_confirmation',
  ],
  danger: ['cancel', 'lost'],
};

/** The colour of a document's state: under way, done, waiting or refused. What has not begun has none. */
export function stateTone(state: string | false | undefined): Tone | undefined {
  return (Object.keys(STATES) as Tone[]).find((tone) => STATES[tone].includes((state || '').toLowerCase()));
}
