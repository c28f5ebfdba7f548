import { TestBed } from '@angular/core/testing';
import { OdooProvider } from '../../server/odoo-provider';
import { getDataFollow } from './get-data-follow';

it('turns round only whom the server has otherwise than wanted', async () => {
  const followed = new Set([4, 6]);
  const callCreate = vi.fn((_model: string, _method: string, [ids]: [number[]]) =>
    Promise.resolve(ids.map((id) => ({ id, follow_me: followed.has(id) }))),
  );
  const sendRequest = vi.fn().mockResolvedValue(true);
  TestBed.configureTestingModule({ providers: [{ provide: OdooProvider, useValue: { callCreate, sendRequest } }] });
  const follow = TestBed.inject(getDataFollow);
  await follow.setFollowed(new Map([4, 5, 6].map((id) => [id, id !== 6]))); // an earlier save has taken 4
  await follow.setFollowed(new Map([[4, true]]));
  expect(sendRequest.mock.calls).toEqual([['/website/app/toggle_follow', { ids: [5, 6] }]]);
});
