import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { statsChartOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-financial-report-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class FinancialReportDashboardPage {
  protected readonly hub = new TileHub({
    title: 'FINANCIAL_REPORTS',
    local: true,
    rows: [
      [
        { title: 'FINANCIAL_REPORTS_GENERAL_LEDGER', icon: 'stats-chart-outline', page: 'GeneralLedgerViewPage' },
        { title: 'FINANCIAL_REPORTS_TRIAL_BALANCE', icon: 'stats-chart-outline', page: 'TrialBalanceViewPage' },
      ],
      [
        { title: 'FINANCIAL_REPORTS_BALANCE_SHEET', icon: 'stats-chart-outline', page: 'BalanceSheetViewPage' },
        { title: 'FINANCIAL_REPORTS_PROFIT_AND_LOSS', icon: 'stats-chart-outline', page: 'ProfitAndLossViewPage' },
      ],
      [{ title: 'RPT_FINANCIAL_REPORT', icon: 'stats-chart-outline', page: 'FinancialReportsViewPage' }],
    ],
  });

  constructor() {
    addIcons({ statsChartOutline });
  }
}
