import { useState } from 'react'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { Dialog, DialogContent } from '../../ui/Dialog'
import type { MarketFields } from './ConnectStep'
import { Market } from './Market'

interface Props {
  open: boolean
  onClose: () => void
}

/** Dialog that connects to the Aqo platform and installs its skills for the agent. */
export function AqoSkillMarketModal({ open, onClose }: Props) {
  const [fields, setFields] = useState<MarketFields>({ token: '' })
  const status = useAqoStatus()
  /** Counts openings as a `key`: only the typed fields outlive a closed dialog. */
  const [openings, setOpenings] = useState({ wasOpen: open, count: 0 })
  if (open !== openings.wasOpen)
    setOpenings({ wasOpen: open, count: openings.count + (open ? 1 : 0) })

  return (
    <Dialog open={open} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <DialogContent className="flex max-h-[85vh] flex-col sm:max-w-2xl">
        <Market
          key={openings.count}
          isOpen={open}
          status={status}
          fields={fields}
          onFieldsChange={setFields}
          onClose={onClose}
        />
      </DialogContent>
    </Dialog>
  )
}
