/** The celebrations that an animation block can play. */
export const animationTypes = ['balloons', 'confetti', 'fireworks', 'snow'] as const;
export type AnimationType = (typeof animationTypes)[number];

const defaultAnimationType: AnimationType = 'confetti';

export const normalizeType = (text: string | null): AnimationType =>
  animationTypes.find(type => type === text) ?? defaultAnimationType;
