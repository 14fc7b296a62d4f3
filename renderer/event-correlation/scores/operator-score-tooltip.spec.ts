import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { virtualService } from '../tree/sample-tree';
import { OperatorScoreTooltipComponent } from './operator-score-tooltip.component';

it('tells no other bounds than those of the operator', async () => {
  const bounds = { operator_warning_min: 1, operator_warning_max: 5 };
  const scoringInformationInput = { ...virtualService('7'), operator: 'scorerangeinclusive', ...bounds };
  const screen = await openScreen(OperatorScoreTooltipComponent, { inputs: { scoringInformationInput } });
  expect(screen.text('h6')).toBe('SCORE Range Inclusive');
  expect(screen.text('vtx-score-thresholds')).toContain('1 – 5');
});
