import { file, type Route } from '../../area.ts';
import { pdf } from '../../drawing/pdf.ts';
import { Doc } from './doc.ts';

/** The route that prints a record for whoever may read it: /report/pdf/<report>/<id> */
export const printed = (report: string, model: string, lines: (doc: Doc) => string[]): Record<string, Route> => ({
  [`/report/pdf/${report}/*`]: file('user', (env, _query, { path }) => {
    const id = Number(path.split('/')[4]);
    env.check(model, 'read', [id]);
    return { headers: { 'Content-Type': 'application/pdf' }, body: pdf(lines(new Doc(env, model, id))) };
  }),
});
