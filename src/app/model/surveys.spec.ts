import { isComplete, surveyAnswers } from './surveys';
import type { SurveyQuestion } from './surveys';

const form = (...questions: SurveyQuestion[]) => ({
  _id: 's',
  title: 'Survey',
  survey_sections: [{ title: 'Empty' }, { title: 'Section', questions }],
});
const ticks = (...marks: boolean[]) => ({
  title: 'Which?',
  field_type: 'checkbox',
  is_required: true,
  options: marks.map((response, at) => ({ option: 'ABC'[at], response })),
});
const text = (response?: string, is_required = true) => ({
  title: 'Why?',
  field_type: 'shortanswer',
  is_required,
  response,
});

it.each([
  ['ticks go together in their order', form(ticks(false, true, true)), true, [['Which?', 'B, C']]],
  ['no tick is no answer', form(ticks(false, false)), false, []],
  ['blanks are an answer', form(text(' ')), true, [['Why?', ' ']]],
  ['a list left on its first entry has none', form(text('')), false, []],
  ['what is optional can be left out', form(text(undefined, false), ticks(true)), true, [['Which?', 'A']]],
  ['a form can be empty', { _id: 's', title: 'Nothing' }, true, []],
])('%s', (_, survey, complete, answers) => {
  expect(isComplete(survey)).toBe(complete);
  expect(surveyAnswers(survey)).toEqual(answers.map(([question, response]) => ({ question, response })));
});
