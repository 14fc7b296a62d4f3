export type LiquidColour = 'Green' | 'Yellow' | 'Red' | 'Gray' | 'Blue';

const stateColours: readonly LiquidColour[] = ['Green', 'Yellow', 'Red', 'Gray'];

/** By the service's state; blue stands for none. */
export const getStateColor = (state: number | null | undefined): LiquidColour => stateColours[state ?? -1] ?? 'Blue';

interface GradientStop {
  offset: string;
  colour: string;
}

const stops = (text: string): readonly GradientStop[] =>
  text.split(', ').map((stop) => ({ offset: stop.split(' ')[0]!, colour: stop.split(' ')[1]! }));

/** The liquid's body and its surface, from the left edge to the right one. */
export const liquidColours: Record<LiquidColour, { body: readonly GradientStop[]; surface: readonly GradientStop[] }> =
  {
    Green: {
      body: stops('0% #00cc00, 20% #5BFF5B, 70% #006600'),
      surface: stops('0% #00AD00, 60% #006600, 70% #005600'),
    },
    Yellow: {
      body: stops('0% #FFCC00, 20% #FFFF5B, 70% #E5BB00'),
      surface: stops('0% #FFAD00, 60% #E5BB00, 70% #E2B100'),
    },
    Red: {
      body: stops('0% #CE0D00, 20% #FF0000, 70% #BF1600'),
      surface: stops('0% #c91400, 60% #BF1600, 70% #BF0600'),
    },
    Gray: {
      body: stops('0% #AFAFAF, 20% #FFFFFF, 70% #AFAFAF, 100% #A0A0A0'),
      surface: stops('0% #757575, 20% #939393, 100% #757575'),
    },
    Blue: {
      body: stops('0% #0006D5, 20% #1248D5, 70% #0006D5'),
      surface: stops('0% #000674, 20% #0006B8, 100% #000674'),
    },
  };
