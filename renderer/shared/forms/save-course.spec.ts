import { courseAfter, isBusy, isUnsure, type SaveCourse } from './save-course';

const rest: SaveCourse = { step: 'at rest' };
const created: SaveCourse = { step: 'saved', time: 7, isFinal: true };
const unanswered: SaveCourse = { step: 'unanswered', reason: 'No answer came' };
const looking: SaveCourse = { ...unanswered, step: 'looking' };
const refused: SaveCourse = { step: 'refused', reason: 'No right' };

it.each<[string, SaveCourse, Parameters<typeof courseAfter>[1], SaveCourse]>([
  ['goes on step by step', { step: 'waiting' }, { step: 'asking' }, { step: 'asking' }],
  ['is over where the user is asked something first', { step: 'waiting' }, 'ends', rest],
  ['keeps its result', refused, 'ends', refused],
  ['has no answer after a look that brought none, either', looking, 'ends', unanswered],
  ['goes on under a form that begins anew meanwhile', { step: 'under way' }, 'begins', { step: 'under way' }],
  ['is forgotten by a form that begins anew', refused, 'begins', rest],
  [
    'leaves the next new object to be made, after the time of a double click',
    created,
    'begins',
    { ...created, isFinal: false },
  ],
])('a save %s', (_case, course, next, expected) => {
  expect(courseAfter(course, next)).toEqual(expected);
});

it('says when a second save has to wait, and when the first may be stored by the next visit', () => {
  const courses = [
    rest,
    { step: 'waiting' },
    { step: 'asking' },
    { step: 'under way' },
    created,
    refused,
    unanswered,
    looking,
  ] as const;
  expect(courses.filter(isBusy).map(({ step }) => step)).toEqual(['waiting', 'asking', 'under way', 'looking']);
  expect(courses.filter(isUnsure).map(({ step }) => step)).toEqual(['asking', 'under way', 'unanswered', 'looking']);
});
