export interface SurveyQuestion {
  title: string;
  field_type: string;
  is_required?: boolean;
  /** What can be chosen; check boxes keep their tick here. */
  options?: { option: string; response?: boolean }[];
  /** What the user answered so far. */
  response?: string;
}

export interface SurveyForm {
  _id: string;
  title: string;
  description?: string;
  survey_sections?: { title: string; description?: string; questions?: SurveyQuestion[] }[];
}

const questionsOf = ({ survey_sections = [] }: SurveyForm) =>
  survey_sections.flatMap(({ questions = [] }) => questions);

const answerOf = ({ field_type, options = [], response = '' }: SurveyQuestion) =>
  field_type === 'checkbox'
    ? options
        .filter(({ response }) => response)
        .map(({ option }) => option)
        .join(', ')
    : response;

export const isComplete = (form: SurveyForm) =>
  questionsOf(form).every((question) => !question.is_required || answerOf(question));

/** The answers that were given, in the order of the questions. */
export const surveyAnswers = (form: SurveyForm) =>
  questionsOf(form)
    .map((question) => ({ question: question.title, response: answerOf(question) }))
    .filter(({ response }) => response);
