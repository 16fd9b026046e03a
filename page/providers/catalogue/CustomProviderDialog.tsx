/*
 * Puts the provider form into a titled dialog. The parent decides about visibility by mounting it,
 * so a request to close doesn't hide anything here but calls the form's `onCancel`.
 */
import { Dialog, DialogContent, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { CustomProviderForm, type CustomProviderFormProps } from './CustomProviderForm'

/**
 * Everything except `title` is handed on to the form.
 */
interface Props extends CustomProviderFormProps {
  title: string
}

/** Open while it is mounted. */
export const CustomProviderDialog = ({ title, ...form }: Props) => (
  <Dialog open onOpenChange={(open) => !open && form.onCancel()}>
    <DialogContent aria-describedby={undefined} className="flex max-h-[90dvh] flex-col">
      <DialogHeader>
        <DialogTitle>{title}</DialogTitle>
      </DialogHeader>
      <CustomProviderForm {...form} />
    </DialogContent>
  </Dialog>
)
