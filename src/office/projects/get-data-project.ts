/*
 * Gathers what the project and task pages share: how a project is read and opened for editing, how
 * a request names its project, and how form values are made ready for saving.
 */
import { repaired } from '../../records/repaired';
import { imageAddress } from '../../server/image-address';
import { type Values, idOf } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import type { Opening } from '../../ui/record/record-opener';
import { ownerReader } from '../blocks/work-item';
import { about } from '../blocks/workflow';
import { type Project, type Task, projectViewModel } from './project.fields';

export const projectEditor: Opening<Project> = {
  read: ownerReader('project.project', projectViewModel),
  open: (pages, data) => pages.push('ProjectEditPage', { data }),
};

/** Tells the server that a task is worked on from its project, where it has one. */
export function inProject({ project_id }: Task): Values {
  const id = idOf(project_id);
  // Without a project the result is an empty object, which can be merged into other values without
  // changing them.
  return id ? { ...about('project.project', id), default_project_id: id } : {};
}

/** A server without this field gives no number. */
export const progressOf = ({ probability }: Task): string => (probability === undefined ? '--' : `${probability} %`);

export const GetDataProject = {
  getProjectImg: (config: Pick<LocalConfigProvider, 'getServer'>, id: number): string =>
    imageAddress(config, 'project.project', id, 'image_small', 48),

  repairTasksToSave: (task: object): Values =>
    repaired(task, {
      times: ['date_order', 'date_start', 'date_end'],
      relations: ['partner_id', 'user_id', 'team_id'],
    }),

  // The general repair of days and relations goes first, and the favourites are then put right on
  // its result.
  repairProjectToSave: (project: object): Values => {
    const values = repaired(project, {
      days: ['date_start', 'date_end'],
      relations: ['supervisor', 'partner_id', 'user_id', 'type_id', 'workflow_id'],
    });
    // Makes a list of a single id and leaves a list as it is: 4 becomes [4], and [4, 5] stays [4,
    // 5].
    if (values.favorite_user_ids) values.favorite_user_ids = [values.favorite_user_ids].flat();
    return values;
  },
};
