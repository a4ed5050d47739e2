// Installs the packages that are missing, before a command that needs them.
import { installPackages } from './setup.js'

installPackages()
