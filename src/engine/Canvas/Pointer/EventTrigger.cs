namespace Engine;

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
