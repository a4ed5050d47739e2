/** A label with its value; a state may say whether all is well. */
export type Fact = readonly [label: string, value: string | undefined, mood?: 'good' | 'fault']
