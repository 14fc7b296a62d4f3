import { expect, it } from 'vitest';
import { byNodeId, errorsOfNodes, withoutErrorsOf } from './node-errors';

it('leaves a refusal at its node when another one is removed', () => {
  const empty = { container_id: { _empty: 'This field cannot be left empty' } };
  const answer = { name: { _empty: 'Empty' }, organizational_chart_nodes: { 0: empty, 2: empty } };
  const errors = byNodeId(answer, [{ id: 7 }, { id: 8 }, { id: 'new' }]);
  expect(errorsOfNodes(errors)).toEqual({ 7: empty, new: empty });
  expect(withoutErrorsOf(errors, 7)).toEqual({ name: answer.name, organizational_chart_nodes: { new: empty } });
  expect(errorsOfNodes(null)).toEqual({});
});
