import { type Area, json } from '../area.ts';
import { fileType } from '../http/static.ts';
import { refuse } from '../orm/errors.ts';

interface Upload {
  upload?: string;
  filename?: string;
  res_model: string;
  res_id: number;
}

export default {
  routes: {
    '/app_upload/attachment/add': json<Upload>('user', (env, { upload: datas, filename: name, res_model, res_id }) => {
      if (!datas || !name || !/^[A-Za-z0-9+/]+=*$/.test(datas))
        throw refuse.value('A file has a name and Base64 content');
      env.check(res_model, 'write', [res_id]);
      return env.create('ir.attachment', {
        name,
        datas_fname: name,
        datas,
        mimetype: fileType(name),
        type: 'binary',
        res_model,
        res_id,
      });
    }),
  },
} satisfies Area;
