import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';
import { AS_ADMIN } from '../reads';

export type Vote = 'like' | 'dislike';

/** Votes on posts, firms, services and events, and the following of partners. The server turns round what there is. */
@Injectable({ providedIn: 'root' })
export class VotesProvider {
  private readonly odoo = inject(OdooProvider);

  setVotes(object_id: number, type: Vote, object_model: string): Promise<{ likes: number; dislikes: number }> {
    return this.odoo.sendRequest('/votes/set_vote/', { object_id, object_model, type });
  }

  setFollow(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/toggle_follow', { id });
  }

  /** What the server has of the record at this moment. */
  async read<T>(model: string, id: number, fields: readonly string[]): Promise<T> {
    const [record] = await this.odoo.callCreate<T[]>(model, 'read', [[id], fields], {}, AS_ADMIN);
    if (!record) throw new Error(`There is no ${model} ${id}`);
    return record;
  }

  /** For firms and services. The route takes the id alone, whatever it is the id of. */
  setFans(id: number, _model: string): Promise<unknown> {
    return this.setFollow(id);
  }
}
