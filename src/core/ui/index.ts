import { strToHash } from '../util/common';
import { emailValidation } from '../util/link-patterns';
import * as functions from './functions';
import { uiState } from './state';

/** Scripts find them on one object; newer code imports the functions from their modules. */
Object.assign(uiState, functions, { emailValidation, _getStringToHash: strToHash });
