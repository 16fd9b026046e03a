export function EditPencilIcon() {
  return (
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path
        fillRule="evenodd"
        d="M15.8 2.6a3.2 3.2 0 0 1 4.5 0l1.1 1.1a3.2 3.2 0 0 1 0 4.5L8.9 20.7a1 1 0 0 1-.5.3l-5.2 1.2a1 1 0 0 1-1.2-1.2l1.2-5.4a1 1 0 0 1 .3-.5L15.8 2.6ZM14 7.2l-9 9-.7 3.4 3.4-.8 9-9L14 7.2Zm1.4-1.4 2.7 2.7 1.8-1.8a1.2 1.2 0 0 0 0-1.6l-1.1-1.1a1.2 1.2 0 0 0-1.6 0l-1.8 1.8Z"
      />
    </svg>
  )
}
