/** The colours of the game. Each material is a gradient of light, base and shade. */

export const INK = '#3B2216';
export const EYE_INK = '#2B1230';
export const MOUTH = '#7A1F35';

export const MATERIALS = {
  grass: ['#C9E06A', '#86B548', '#4E8A3E'],
  soilRow: ['#B87B52', '#9A6142', '#7B4836'],
  water: ['#4CC7FA', '#1CA3EC', '#1180D6'],
  wood: ['#F6C285', '#D9925A', '#A4603F'],
  darkWood: ['#B9774A', '#8C5136', '#63332D'],
  leafLime: ['#C6E65A', '#86C343', '#3F9650'],
  leafOak: ['#A6DB55', '#5DB548', '#2C8A52'],
  leafDeep: ['#7CCB62', '#3C9A57', '#1F6F58'],
  leafDusk: ['#8E8CCB', '#544F98', '#2A2760'],
  leafRust: ['#E3A070', '#AF5748', '#692C43'],
  skin: ['#FFD39B', '#FFB574', '#F78D62'],
  straw: ['#FFE38A', '#FBC24B', '#DF8F2E'],
  denim: ['#6FA2FF', '#3F6FE6', '#3047B4'],
  coral: ['#FF8A66', '#F9523F', '#C92A4C'],
  teal: ['#7FE3E8', '#29AFC9', '#1B75B0'],
  leather: ['#B9704A', '#8E4B33', '#652F2C'],
  steel: ['#E9ECFA', '#B4B5D6', '#7D76AE'],
  stone: ['#E6E3EC', '#B4AFC8', '#7C7599'],
  violet: ['#C79BFF', '#8A56E0', '#4E2BA6'],
} as const;

/** Colours of the glossy buttons: the face, the lower lip and the text outline. */
export const BUTTONS = {
  green: { face: ['#B4F05A', '#62CC3C', '#35A83A'], lip: '#1F7A36', ink: '#17502A' },
  blue: { face: ['#7FDCFF', '#2FA8F5', '#1B7FE0'], lip: '#1358A8', ink: '#123C74' },
  red: { face: ['#FF9C7C', '#F9554A', '#DB2F4B'], lip: '#9C1C3C', ink: '#6A1228' },
  gold: { face: ['#FFE981', '#FFC23C', '#F5942B'], lip: '#B8621C', ink: '#6E3512' },
  pearl: { face: ['#FFFFFF', '#F1F4FF', '#C9D8F6'], lip: '#4C7FCB', ink: '#123C74' },
  plum: { face: ['#C9A0FF', '#8D5BE6', '#6636BE'], lip: '#44218C', ink: '#2E1562' },
  /** Colours of locked plum buttons. */
  palePlum: { face: ['#F4EEFF', '#D9CCF0', '#BBA9DC'], lip: '#8A76B4', ink: '#2E1562' },
} as const;

export type ButtonColour = keyof typeof BUTTONS;
