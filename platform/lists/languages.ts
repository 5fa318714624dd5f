import { type Row, table } from '../world';

/** The app knows the ids of these languages. */
export const ENGLISH = '6221e65691991c8e956392df';
export const HINDI = '6221e65791991c8e956392f3';

interface Language extends Row {
  language_name: string;
}

const OTHERS = [
  'Arabic', 'Assamese', 'Bengali', 'Chinese', 'Dutch', 'French', 'German', 'Gujarati', 'Indonesian', 'Italian', 'Japanese',
  'Kannada', 'Korean', 'Malay', 'Malayalam', 'Marathi', 'Nepali', 'Odia', 'Persian', 'Polish', 'Portuguese', 'Punjabi',
  'Russian', 'Sinhala', 'Spanish', 'Swahili', 'Tamil', 'Telugu', 'Thai', 'Turkish', 'Urdu', 'Vietnamese',
]; // prettier-ignore

/** Languages that people speak, not those of the app. */
export const languages = table<Language>('language', 36, () => [
  { _id: ENGLISH, language_name: 'English' },
  { _id: HINDI, language_name: 'Hindi' },
  ...OTHERS.map(language_name => ({ language_name })),
]);
