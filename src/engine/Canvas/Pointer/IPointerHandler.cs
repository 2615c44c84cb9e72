namespace Engine;

/// <summary>
/// A component that hears of the pointer through one of the interfaces built on this. What happens to an object is told
/// to the nearest handler of its kind on it or above it.
/// </summary>
public interface IPointerHandler
{
    /// <summary>False lets the handlers above have it.</summary>
    bool Wants(PointerEventKind kind) => true;
}
