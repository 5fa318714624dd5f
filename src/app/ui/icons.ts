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

/** The vehicles, which all face one way: "mode-sea", "mode-air", "mode-road", "mode-rail". */
export const addVehicles = (): void =>
  addIcons({ 'mode-sea': picture(sea), 'mode-air': picture(air), 'mode-road': picture(road), 'mode-rail': picture(rail) });
