import { inject } from '@angular/core';
import { byModel } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { DateTool } from '../../ui/list/date-tool';
import { Download } from '../../ui/page/download';
import type { EditorField } from '../blocks/editor-field';
import { OfficeEditor } from '../blocks/office-editor';
import { actionId, type ServerAction, Workflow } from '../blocks/workflow';

const FILE = 'base.file.report';

interface ReportFile {
  readonly id: number;
  readonly filename: string;
}

interface Report {
  readonly title: string;
  /** The model of the server's own form for it. */
  readonly wizard: string;
  /** What it begins with beside the posted entries of today, and what is sent without being shown. */
  readonly start: Values;
  readonly fields?: readonly EditorField[];
  /** The fields that keep their values when the page is shown again. */
  readonly keeps?: readonly string[];
  /** What is read of the file's record. */
  readonly fileFields?: readonly string[];
}

export const TARGET_MOVES: EditorField = {
  name: 'target_move',
  label: 'RPT_TARGET_MOVES',
  control: 'radio',
  options: [
    ['posted', 'RPT_ALL_POSTED_ENTRIES'],
    ['all', 'RPT_ALL_ENTRIES'],
  ],
};

export const DISPLAYED_ACCOUNTS: EditorField = {
  name: 'display_account',
  label: 'RPT_DISPLAY_ACCOUNTS',
  control: 'radio',
  options: [
    ['all', 'RPT_DISPLAY_ALL'],
    ['movement', 'RPT_DISPLAY_MOVEMENTS'],
    ['not_zero', 'RPT_DISPLAY_NOT_ZERO'],
  ],
};

export const PERIOD: readonly EditorField[] = [
  { name: 'date_from', label: 'RPT_START_DATE', control: 'date' },
  { name: 'date_to', label: 'RPT_END_DATE', control: 'date' },
];

/**
 * The options of a report, and the button that has the server make it and opens the file.
 * Make one as a field of the page and show it with `<app-office-editor [editor]="editor" />`.
 */
export function reportForm({
  title,
  wizard,
  start,
  fields = [],
  keeps = [],
  fileFields = ['filename'],
}: Report): OfficeEditor {
  const download = new Download();
  const odoo = inject(OdooProvider);
  const workflow = inject(Workflow);

  async function produce(values: Values): Promise<ReportFile> {
    const id = actionId(
      await workflow.run<ServerAction | false>({
        model: wizard,
        values,
        button: 'check_report',
        context: workflow.userContext(),
      }),
    );
    const file = id && (await byModel<ReportFile>(FILE, fileFields)(odoo, id));
    if (!file) throw new Error('The server has made no file');
    return file;
  }

  const today = DateTool.getThisDayNoHour();
  return new OfficeEditor({
    title,
    start: () => ({ target_move: 'posted', date_from: today, date_to: today, ...start }),
    fields,
    buttons: { ok: 'RPT_BTN_DOWNLOAD' },
    reads: true,
    anewExcept: keeps,
    alert: 'short',
    send: produce,
    done: ({ id, filename }: ReportFile) =>
      download.file(`/web/content/${FILE}/${id}/file/${encodeURIComponent(filename)}`, filename),
  });
}

/** One of the statements that the server keeps as financial reports. Its own fields stand before those of all. */
export function statementForm({ start, fields = [], ...report }: Omit<Report, 'wizard'>): OfficeEditor {
  const noComparison = {
    enable_filter: false,
    filter_cmp: 'filter_no',
    label_filter: false,
    date_from_cmp: false,
    date_to_cmp: false,
  };
  return reportForm({
    ...report,
    wizard: 'accounting.report',
    start: { ...noComparison, ...start },
    fields: [
      ...fields,
      TARGET_MOVES,
      { name: 'monthly_comparison', label: 'RPT_MONTHLY_COMPARISON', control: 'check' },
      { name: 'debit_credit', label: 'RPT_DISPLAY_DEBITCREDIT_COLUMNS', control: 'check' },
      ...PERIOD,
    ],
  });
}
