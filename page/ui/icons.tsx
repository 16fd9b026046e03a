interface IconProps {
  className?: string
}

export function CopyIcon({ className = '' }: IconProps) {
  return (
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true" className={className}>
      <path
        fillRule="evenodd"
        d="M4 2h11a2 2 0 0 1 2 2v3h3a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2H9a2 2 0 0 1-2-2v-3H4a2 2 0 0 1-2-2V4a2 2 0 0 1 2-2Zm0 2v11h3V9a2 2 0 0 1 2-2h6V4H4Zm5 5v11h11V9H9Z"
      />
    </svg>
  )
}
