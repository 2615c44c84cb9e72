namespace QinglanValley;

/// <summary>
/// A widget that tells what is done to it, with whatever its owner gave it to remember:
/// <c>sealed class CardRow : UIEventItem&lt;CardRow&gt;</c>. A later binding of the same kind takes the place of the earlier one.
/// </summary>
public abstract class UIEventItem<T> : UIWindowWidget where T : UIEventItem<T>
{
    private object?[]? m_eventParam;
    private Action<T>? m_clickAction;
    private Action<T, bool, PointerEvent>? m_pressAction;
    private Action<T, PointerEvent>? m_beginDragAction, m_dragAction, m_endDragAction;

    public object? this[int i] => i >= 0 && i < m_eventParam?.Length ? m_eventParam[i] : null;

    public object? EventParam1 => this[0];
    public object? EventParam2 => this[1];
    public object? EventParam3 => this[2];

    public void SetEventParam(params object?[] param) => m_eventParam = param;

    public void BindClickEvent(Action<T>? action, params object?[] param)
    {
        if (Get<Button>() is null)
            Owner.Add<Button>().Transition = Transition.None;
        Get<Button>()!.Clicked = () => m_clickAction?.Invoke((T)this);
        (m_clickAction, m_eventParam) = (action, param);
    }

    /// <param name="action">Hears true as the pointer goes down on it, false as it is let go.</param>
    /// <param name="param">What it remembers.</param>
    public void BindPressEvent(Action<T, bool, PointerEvent>? action, params object?[] param)
    {
        if (m_pressAction is null)
        {
            var trigger = Owner.GetOrAdd<EventTrigger>();
            trigger.On(PointerEventKind.Press, e => m_pressAction?.Invoke((T)this, true, e));
            trigger.On(PointerEventKind.Release, e => m_pressAction?.Invoke((T)this, false, e));
        }
        (m_pressAction, m_eventParam) = (action, param);
    }

    public void BindBeginDragEvent(Action<T, PointerEvent>? action, params object?[] param)
    {
        if (m_beginDragAction is null)
            Owner.GetOrAdd<EventTrigger>().On(PointerEventKind.BeginDrag, e => m_beginDragAction?.Invoke((T)this, e));
        (m_beginDragAction, m_eventParam) = (action, param);
    }

    public void BindDragEvent(Action<T, PointerEvent>? action, params object?[] param)
    {
        if (m_dragAction is null)
            Owner.GetOrAdd<EventTrigger>().On(PointerEventKind.Drag, e => m_dragAction?.Invoke((T)this, e));
        (m_dragAction, m_eventParam) = (action, param);
    }

    public void BindEndDragEvent(Action<T, PointerEvent>? action, params object?[] param)
    {
        if (m_endDragAction is null)
            Owner.GetOrAdd<EventTrigger>().On(PointerEventKind.EndDrag, e => m_endDragAction?.Invoke((T)this, e));
        (m_endDragAction, m_eventParam) = (action, param);
    }
}
