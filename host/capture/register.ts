/*
 * Ties the capture functions to their bridge members; has to run before `requireAllMembers`.
 */
import { handle } from '../bridge'
import { captureScreenRegion } from './captureScreen'
import { openScreenRecordingSettings } from './recordingPermission'

export function registerCapture(): void {
  handle('captureScreen', captureScreenRegion)
  handle('openScreenRecordingSettings', openScreenRecordingSettings)
}
