/**
 * Passes objects from the preload script to the page as the real runtime does. Plain objects are
 * copied and frozen at the top level. Functions get a new wrapper each time, which is removed when
 * they are passed back.
 */
export function createContextBridge() {
  type Callable = (...args: unknown[]) => unknown
  const originals = new WeakMap<Callable, Callable>()

  function cross(value: unknown): unknown {
    if (typeof value === 'function') return crossFunction(value as Callable)
    if (Array.isArray(value)) return value.map(cross)
    if (value instanceof Error) return new Error(value.message)
    if (value instanceof Promise) {
      return value.then(cross, (error) => {
        throw cross(error)
      })
    }
    if (Object.prototype.toString.call(value) !== '[object Object]') return value
    return Object.fromEntries(
      Object.entries(value as object).map(([name, member]) => [name, cross(member)]),
    )
  }

  function crossFunction(original: Callable): Callable {
    const home = originals.get(original)
    if (home) return home
    const wrapper = (...args: unknown[]) => {
      try {
        return cross(original(...args.map(cross)))
      } catch (error) {
        throw cross(error)
      }
    }
    originals.set(wrapper, original)
    return wrapper
  }

  function freeze(value: unknown): unknown {
    if (value === null || typeof value !== 'object' || ArrayBuffer.isView(value)) return value
    Object.values(value).forEach(freeze)
    return Object.freeze(value)
  }

  return {
    exposeInMainWorld(name: string, api: unknown): void {
      if (name in globalThis) {
        throw new Error('Cannot bind an API on top of an existing property on the window object')
      }
      Object.defineProperty(globalThis, name, { value: freeze(cross(api)), enumerable: true })
    },
    executeInMainWorld({ func, args = [] }: { func: Callable; args?: unknown[] }): unknown {
      return cross(func(...args.map(cross)))
    },
  }
}
