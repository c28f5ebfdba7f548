import type { Area } from '../area.ts';
import { refuse } from '../orm/errors.ts';
import { cents, money, sum } from './trade/amounts.ts';
import { COMPANY, CURRENCY } from './trade/company.ts';
import { action, button, CLOSE, derived, Doc, window } from './trade/doc.ts';
import { printed } from './trade/printing.ts';

const CONTRACT = 'account.analytic.account';

const find = ({ env, id }: Doc, model: string, path: string) =>
  env.search(model, [[path, 'in', [id]]]).map((found) => new Doc(env, model, found));
const invoices = (contract: Doc) => find(contract, 'account.invoice', 'invoice_line_ids.account_analytic_id');
const payments = (contract: Doc) =>
  find(contract, 'account.payment', 'invoice_ids.invoice_line_ids.account_analytic_id');
const issued = (contract: Doc) => invoices(contract).filter((invoice) => invoice.is('state', 'open', 'paid'));
const counted = (run: (contract: Doc) => number) => derived(CONTRACT, run, { stored: false });

/** One record opens by itself, several as a list. */
function showing(model: string, records: Doc[]) {
  const ids = records.map(({ id }) => id);
  if (!ids.length) return CLOSE;
  return window(model, ids.length > 1 ? { domain: [['id', 'in', ids]] } : { res_id: ids[0] });
}

/** The work on a contract is done in a project of its own. */
function start(contract: Doc) {
  if (!contract.is('state', 'draft')) throw refuse.user('Solo se puede iniciar un contrato en borrador.');
  const project_id = contract.env.create('project.project', {
    ...contract.values('name', 'partner_id', 'date_start', 'date_end'),
    user_id: contract.get('project_manager_id') || contract.get('user_id'),
    type_id: contract.get('project_type_id'),
    analytic_account_id: contract.id,
  });
  contract.write({ state: 'process', project_id, use_tasks: true });
}

const end = (state: string) => (contract: Doc) => {
  if (!contract.is('state', 'process')) throw refuse.user('Solo se puede cerrar o cancelar un contrato en curso.');
  contract.write({ state });
};

export default {
  models: {
    [CONTRACT]: {
      order: 'code, name, id',
      names: ['name', 'code'],
      fields: {
        name: { required: true },
        state: { default: 'draft' },
        company_id: COMPANY,
        currency_id: CURRENCY,
        project_count: counted((contract) => contract.list('project_id').length),
        invoice_count: counted((contract) => invoices(contract).length),
        payment_count: counted((contract) => payments(contract).length),
        total_amount: counted((contract) => cents(contract.get('hours_contracted') * contract.get('hour_cost'))),
        total_invoiced: counted((contract) => sum(issued(contract), 'amount_total_signed')),
        total_charged: counted((contract) =>
          cents(contract.get('total_invoiced') - sum(issued(contract), 'residual_signed')),
        ),
      },
      methods: {
        action_process: button(CONTRACT, start, true),
        action_done: button(CONTRACT, end('done'), true),
        action_cancel: button(CONTRACT, end('cancel'), true),
        projects_action: action(CONTRACT, (contract) => showing('project.project', contract.list('project_id'))),
        action_view_invoices: action(CONTRACT, (contract) => showing('account.invoice', invoices(contract))),
        action_view_payments: action(CONTRACT, (contract) => showing('account.payment', payments(contract))),
      },
    },
  },
  routes: printed('multi_project_contract.report_analytic_contract', CONTRACT, (contract) => [
    `Contrato ${contract.text('code')}`,
    contract.text('name'),
    `Cliente: ${contract.text('partner_id.name')}`,
    `Vigencia: ${contract.text('date_start')} a ${contract.text('date_end')}`,
    `${contract.get('hours_contracted')} horas a ${money(contract.get('hour_cost'))}`,
    `Total: ${money(contract.get('total_amount'))}`,
  ]),
} satisfies Area;
