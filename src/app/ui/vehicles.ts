import air from '../../assets/icons/mode-air.svg';
import rail from '../../assets/icons/mode-rail.svg';
import road from '../../assets/icons/mode-road.svg';
import sea from '../../assets/icons/mode-sea.svg';

/** The icons of all vehicles, facing the same way. */
export const VEHICLES = { 'mode-sea': sea, 'mode-air': air, 'mode-road': road, 'mode-rail': rail };

/** A vehicle as an image address, for use inside a drawing and in the colour of its lines. */
export const vehicleImage = (name: keyof typeof VEHICLES): string =>
  'data:image/svg+xml;utf8,' + VEHICLES[name].replace('currentColor', '%2314201A');
