import { useId } from 'react'

/** The logo on its dark tile, as in the application's icon. */
export function QemLogo({ className }: { className: string }) {
  const id = useId()
  return (
    <svg role="img" aria-label="QEM logo" viewBox="0 0 64 64" className={className}>
      <linearGradient id={`${id}tile`} x2="0" y2="1">
        <stop stopColor="#3a4150" />
        <stop offset="1" stopColor="#1b1e24" />
      </linearGradient>
      <mask id={`${id}gap`}>
        <rect width="64" height="64" fill="#fff" />
        <path d="M39 39 52 52" stroke="#000" strokeWidth="13" strokeLinecap="round" />
      </mask>
      <rect x="2" y="2" width="60" height="60" rx="14" fill={`url(#${id}tile)`} />
      <g transform="translate(32 32) scale(.82) translate(-32 -32)" fill="none" strokeWidth="7">
        <circle cx="31" cy="31" r="18" stroke="#fff" mask={`url(#${id}gap)`} />
        <path d="M39 39 50 50" stroke="#5c98f9" strokeLinecap="round" />
      </g>
    </svg>
  )
}
