namespace Engine;

public interface IDragHandler : IPointerHandler
{
    /// <summary>Begins with the first movement, instead of waiting for one that can't be a trembling hand.</summary>
    bool DragsAtOnce => false;

    /// <summary>Pressed here: a drag may follow.</summary>
    void OnGrab(PointerEvent e) { }

    void OnBeginDrag(PointerEvent e) { }
    void OnDrag(PointerEvent e) { }

    /// <summary>Follows every <see cref="OnBeginDrag"/> as long as this is active.</summary>
    void OnEndDrag(PointerEvent e) { }
}
