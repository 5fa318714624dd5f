import { addIcons } from 'ionicons';
// @ts-expect-error The build hands over the text of the file.
import air from '../../assets/icons/mode-air.svg' with { loader: 'text' };
// @ts-expect-error The build hands over the text of the file.
import rail from '../../assets/icons/mode-rail.svg' with { loader: 'text' };
// @ts-expect-error The build hands over the text of the file.
import road from '../../assets/icons/mode-road.svg' with { loader: 'text' };
// @ts-expect-error The build hands over the text of the file.
import sea from '../../assets/icons/mode-sea.svg' with { loader: 'text' };

const picture = (svg: string) => 'data:image/svg+xml;utf8,' + svg;
const VEHICLES = { 'mode-sea': sea, 'mode-air': air, 'mode-road': road, 'mode-rail': rail };

/** The vehicles, which all face one way: "mode-sea", "mode-air", "mode-road", "mode-rail". */
export const addVehicles = (): void => addIcons(Object.fromEntries(Object.entries(VEHICLES).map(([name, svg]) => [name, picture(svg)])));

/** One of them for inside a drawing, in the colour of its lines. */
export const vehicle = (name: keyof typeof VEHICLES): string => picture(VEHICLES[name].replace('currentColor', '%2314201A'));
