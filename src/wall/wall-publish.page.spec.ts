import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { eventually } from '../testing/eventually';
import { type Sent, fakeServer, refusal } from '../testing/fake-server';
import { Loadings } from '../navigation/loadings';
import { chooseFiles, holdEncoding, jpegFile } from '../testing/gallery';
import { WallPublishPage } from './wall-publish.page';

const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showFailure: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

/** The page with two pictures from the gallery. */
async function pageWithPictures(shown = 2) {
  const fixture = TestBed.createComponent(WallPublishPage);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  const [send, , gallery] = element.querySelectorAll('ion-button');
  gallery!.click();
  chooseFiles(jpegFile(1), jpegFile(2));
  await eventually(async () => {
    await fixture.whenStable();
    expect(element.querySelectorAll('img')).toHaveLength(shown);
  });
  return send!;
}

const uploaded = ({ params }: Sent) => ({ '/9j/AQ==': 11, '/9j/Ag==': 12 })[params.upload as string]!;

it('the pictures stand in the post as on the page, whichever arrives first', async () => {
  const send = await pageWithPictures();
  const sent = fakeServer(async (request) => {
    if (request.url.endsWith('/attachment/add')) {
      if (uploaded(request) === 11) await new Promise((resolve) => setTimeout(resolve, 20));
      return uploaded(request);
    }
    return request.params.method === 'read' ? [{ id: 12 }, { id: 11 }] : true;
  });
  send.click();
  send.click();
  await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
  expect(sent.slice(0, 2).map(({ params }) => params.filename)).toEqual(['mobileapp0', 'mobileapp1']);
  expect(sent.slice(3).map(({ params }) => params)).toEqual([{ content: '', attachments: [{ id: 11 }, { id: 12 }] }]);
});

it('waits for pictures that are still being encoded', async () => {
  const encode = holdEncoding();
  const send = await pageWithPictures(0);
  const sent = fakeServer((request) => (request.url.endsWith('/attachment/add') ? uploaded(request) : []));
  send.click();
  await eventually(() => expect(loadings.showLoading).toHaveBeenCalled());
  encode();
  await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
  expect(sent.slice(0, 2).map(uploaded)).toEqual([11, 12]);
});

it.each([
  ['/attachment/add', 'WALL_PUBLISH_UPLOAD_IMAGE_ERR_MSG', 0],
  ['/wall/post', 'WALL_PUBLISH_UPLOAD_ERR_MSG', 1],
])('a failure of %s is told once, and the page stays', async (route, text, published) => {
  const send = await pageWithPictures();
  const sent = fakeServer((request) => {
    if (request.url.endsWith(route)) return refusal({ message: 'No' });
    return request.url.endsWith('/attachment/add') ? uploaded(request) : [];
  });
  send.click();
  await eventually(() => expect(loadings.showFailure).toHaveBeenCalled());
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(loadings.showFailure.mock.calls).toEqual([[expect.anything(), text]]);
  expect(sent.filter(({ url }) => url.endsWith('/wall/post'))).toHaveLength(published);
  expect(thisPage.close).not.toHaveBeenCalled();
});
