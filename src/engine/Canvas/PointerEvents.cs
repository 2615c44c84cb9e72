namespace Engine;

/// <summary>What a pointer, mouse or finger, did to an object.</summary>
/// <param name="Position">In pixels from the bottom left of the window.</param>
/// <param name="Delta">How far it moved since its last event, in pixels.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Delta)
{
    /// <summary>Where the button went down, or where the pointer is while none is held.</summary>
    public Vector2 PressPosition { get; init; }

    /// <summary>0 is the primary button, and a finger.</summary>
    public int Button { get; init; }

    /// <summary>0 is the mouse, fingers have numbers of their own.</summary>
    public int Pointer { get; init; }

    /// <summary>The frontmost object under the pointer.</summary>
    public SceneObject? Target { get; init; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged { get; init; }

    /// <summary>In notches, up and right are positive.</summary>
    public Vector2 Wheel { get; init; }

    /// <summary>How many clicks came in quick succession, this one included.</summary>
    public int Clicks { get; init; }
}

public enum PointerEventKind { Press, Release, PressLost, Click, Enter, Exit, Grab, BeginDrag, Drag, EndDrag, Drop, Scroll }

/// <summary>The keys that change what others mean, as they were held when another one went down.</summary>
[Flags]
public enum HeldKeys { None = 0, Shift = 1, Control = 2, Alt = 4 }

/// <summary>
/// A component that hears of the pointer through one of the interfaces built on this. What happens to an object is told
/// to the nearest handler of its kind on it or above it.
/// </summary>
public interface IPointerHandler
{
    /// <summary>False lets the handlers above have it.</summary>
    bool Wants(PointerEventKind kind) => true;
}

public interface IClickHandler : IPointerHandler
{
    /// <summary>Pressed and released on this, without a drag between.</summary>
    void OnClick(PointerEvent e);
}

public interface IPressHandler : IPointerHandler
{
    void OnPress(PointerEvent e) { }

    /// <summary>The pointer that pressed this was let go, wherever it is by then. Not once a drag has begun.</summary>
    void OnRelease(PointerEvent e) { }

    /// <summary>A drag began or the window lost the focus: there will be no release and no click.</summary>
    void OnPressLost(PointerEvent e) { }
}

/// <summary>Hears when the pointer comes over its object, those below it included, and when it leaves.</summary>
public interface IHoverHandler : IPointerHandler
{
    void OnEnter(PointerEvent e) { }
    void OnExit(PointerEvent e) { }
}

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

public interface IDropHandler : IPointerHandler
{
    /// <summary>Something was dragged here and let go.</summary>
    void OnDrop(PointerEvent e);
}

public interface IScrollHandler : IPointerHandler
{
    void OnScroll(PointerEvent e);
}

/// <summary>Something that can have the keyboard to itself, as a text field does.</summary>
public interface IKeyHandler
{
    void OnFocus(bool focused);

    /// <summary>A key, a text or a composing event.</summary>
    void OnKey(InputEvent e, HeldKeys held);
}

/// <summary>
/// Hands pointer events of its object to code that isn't a component: <c>trigger.On(PointerEventKind.Drag, Turn);</c>
/// Beside a button it hears what that one hears.
/// </summary>
public sealed class EventTrigger : Component, IPressHandler, IClickHandler, IHoverHandler, IDragHandler, IDropHandler, IScrollHandler
{
    private readonly Dictionary<PointerEventKind, Action<PointerEvent>> entries = [];

    public void On(PointerEventKind kind, Action<PointerEvent> action) =>
        entries[kind] = entries.GetValueOrDefault(kind) + action;

    public void Clear() => entries.Clear();

    public bool Wants(PointerEventKind kind) => kind switch
    {
        // A press or drag belongs to one handler from its beginning to its end.
        PointerEventKind.Press => Hears(PointerEventKind.Press) || Hears(PointerEventKind.Release),
        PointerEventKind.BeginDrag => Hears(PointerEventKind.BeginDrag) || Hears(PointerEventKind.Drag) || Hears(PointerEventKind.EndDrag),
        PointerEventKind.Enter => Hears(PointerEventKind.Enter) || Hears(PointerEventKind.Exit),
        _ => Hears(kind),
    };

    /// <summary>Something else on its object was told this.</summary>
    internal void Overhear(PointerEventKind kind, in PointerEvent e)
    {
        if (Enabled)
            Tell(kind == PointerEventKind.PressLost ? PointerEventKind.Release : kind, e);
    }

    private bool Hears(PointerEventKind kind) => entries.ContainsKey(kind);

    private void Tell(PointerEventKind kind, in PointerEvent e) => entries.GetValueOrDefault(kind)?.Invoke(e);

    void IPressHandler.OnPress(PointerEvent e) => Tell(PointerEventKind.Press, e);
    void IPressHandler.OnRelease(PointerEvent e) => Tell(PointerEventKind.Release, e);
    void IPressHandler.OnPressLost(PointerEvent e) => Tell(PointerEventKind.Release, e);
    void IClickHandler.OnClick(PointerEvent e) => Tell(PointerEventKind.Click, e);
    void IHoverHandler.OnEnter(PointerEvent e) => Tell(PointerEventKind.Enter, e);
    void IHoverHandler.OnExit(PointerEvent e) => Tell(PointerEventKind.Exit, e);
    void IDragHandler.OnBeginDrag(PointerEvent e) => Tell(PointerEventKind.BeginDrag, e);
    void IDragHandler.OnDrag(PointerEvent e) => Tell(PointerEventKind.Drag, e);
    void IDragHandler.OnEndDrag(PointerEvent e) => Tell(PointerEventKind.EndDrag, e);
    void IDropHandler.OnDrop(PointerEvent e) => Tell(PointerEventKind.Drop, e);
    void IScrollHandler.OnScroll(PointerEvent e) => Tell(PointerEventKind.Scroll, e);
}
