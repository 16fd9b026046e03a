import { Component, type ErrorInfo, type ReactNode } from 'react'
import { getErrorMessage } from '../core/errors'
import { ErrorScreen } from './ErrorScreen'

interface State {
  hasError: boolean
  error: unknown
}

export class ErrorBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { hasError: false, error: null }

  static getDerivedStateFromError(error: unknown): State {
    return { hasError: true, error }
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    hostBridge.logInfo(`[ERROR] ${error}\n${componentStack}`)
  }

  override render() {
    const { hasError, error } = this.state
    if (!hasError) return this.props.children
    return <ErrorScreen error={error ? getErrorMessage(error) : 'Unknown error'} />
  }
}
