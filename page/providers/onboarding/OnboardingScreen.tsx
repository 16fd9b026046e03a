import type { ReactNode } from 'react'

/** Layout of a screen that is shown instead of the application. */
export const OnboardingScreen = ({ children }: { children: ReactNode }) => (
  <main className="thin-scrollbar h-full overflow-y-auto bg-background-primary [scrollbar-gutter:stable_both-edges]">
    <div className="mx-auto flex min-h-full w-full max-w-xl flex-col justify-center px-8 py-14">
      {children}
    </div>
  </main>
)

export const Glyph = () => (
  <span aria-hidden className="text-4xl leading-none">
    ✻
  </span>
)
