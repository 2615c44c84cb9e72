namespace Engine;

/// <summary>
/// Lets pointers and keys reach the canvases of all scenes. As long as a world has event sources, one of them must be
/// active; switching it off deafens every button at once.
/// </summary>
public sealed class EventSource : Component
{
    protected internal override void OnWake() => World.System<InputRouter>().Sources.Add(this);
    protected internal override void OnDestroyed() => World.System<InputRouter>().Sources.Remove(this);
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

/// <summary>The keys that change what others mean, as they were held when another one went down.</summary>
[Flags]
public enum HeldKeys { None = 0, Shift = 1, Control = 2, Alt = 4 }

public interface IClickHandler : IPointerHandler
{
    /// <summary>Pressed and released on this, without a drag between.</summary>
    void OnClick(PointerEvent e);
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

/// <summary>Hears when the pointer comes over its object, those below it included, and when it leaves.</summary>
public interface IHoverHandler : IPointerHandler
{
    void OnEnter(PointerEvent e) { }
    void OnExit(PointerEvent e) { }
}

/// <summary>Something that can have the keyboard to itself, as a text field does.</summary>
public interface IKeyHandler
{
    void OnFocus(bool focused);

    /// <summary>A key, a text or a composing event.</summary>
    void OnKey(InputEvent e, HeldKeys held);
}

/// <summary>
/// A component that hears of the pointer through one of the interfaces built on this. What happens to an object is told
/// to the nearest handler of its kind on it or above it.
/// </summary>
public interface IPointerHandler
{
    /// <summary>False lets the handlers above have it.</summary>
    bool Wants(PointerEventKind kind) => true;
}

/// <summary>Finds what the pointer touches where no canvas covers it: on a camera, the things it sees.</summary>
public interface IPointerPicker
{
    /// <summary>What the picker with the highest number finds lies in front.</summary>
    int Order { get; }

    SceneObject? Pick(Vector2 pixels);
}

public interface IPressHandler : IPointerHandler
{
    void OnPress(PointerEvent e) { }

    /// <summary>The pointer that pressed this was let go, wherever it is by then. Not once a drag has begun.</summary>
    void OnRelease(PointerEvent e) { }

    /// <summary>A drag began or the window lost the focus: there will be no release and no click.</summary>
    void OnPressLost(PointerEvent e) { }
}

public interface IScrollHandler : IPointerHandler
{
    void OnScroll(PointerEvent e);
}

/// <summary>
/// Brings each event of a frame to what it is meant for, before anything updates: pointers to the frontmost object under
/// them, keys to the field that has the focus.
/// </summary>
public sealed class InputRouter : WorldSystem
{
    private const float DoubleClickSeconds = 0.4f;

    private readonly Dictionary<int, Pointer> pointers = [];
    private readonly List<IPointerPicker> pickers = [];
    private List<IHoverHandler> hovered = [];
    private bool wasFocused = true;
    private HeldKeys held;

    internal List<EventSource> Sources { get; } = [];

    /// <summary>How many pixels a pressed pointer moves before that is a drag.</summary>
    public float DragDistance { get; set; } = 8;

    /// <summary>A player presses something that can be used, for sounds and the like.</summary>
    public event Action<Control>? Pressed;

    /// <summary>Whoever gets the keys now.</summary>
    public IKeyHandler? Focus { get; private set; }

    public override Stage Stage => Stage.Input;

    public void Add(IPointerPicker picker) => pickers.Add(picker);
    public void Remove(IPointerPicker picker) => pickers.Remove(picker);

    public void SetFocus(IKeyHandler? handler)
    {
        if (Focus == handler)
            return;
        var before = Focus;
        Focus = handler;
        before?.OnFocus(false);
        handler?.OnFocus(true);
    }

    internal void ReportPress(Control control) => EngineConsole.Guard(Pressed, control);

    /// <summary>The frontmost object at a point of the window that takes the pointer.</summary>
    public SceneObject? Find(Vector2 pixels)
    {
        if (World.Canvases.Find(pixels) is { } found)
            return found;
        var (nearest, order) = ((SceneObject?)null, int.MinValue);
        foreach (var picker in pickers)
        {
            if ((nearest is null || picker.Order > order) && picker.Pick(pixels) is { } picked)
                (nearest, order) = (picked, picker.Order);
        }
        return nearest;
    }

    /// <summary>Whether a click on one object ends where a click on the other would.</summary>
    internal static bool AnswersFor(SceneObject? found, SceneObject wanted) =>
        wanted.ActiveInHierarchy
        && Handler<IPressHandler>(found, PointerEventKind.Press) == Handler<IPressHandler>(wanted, PointerEventKind.Press)
        && Handler<IClickHandler>(found, PointerEventKind.Click) == Handler<IClickHandler>(wanted, PointerEventKind.Click);

    public override void Step()
    {
        if (!IsOn)
        {
            LetGo();
            SetFocus(null);
            return;
        }
        // Who leaves the window with a button held didn't mean to click.
        if (wasFocused && !World.App.IsFocused)
            LetGo();
        wasFocused = World.App.IsFocused;

        if (Focus is Component { IsActive: false })
            SetFocus(null);
        var events = World.Input.Events;
        for (var i = 0; i < events.Count; i++)
            Take(events[i]);
        foreach (var (_, pointer) in pointers)
        {
            // Things may have moved below a pointer that rests.
            Hover(pointer, Find(pointer.Position));
            pointer.ForgetTheDead();
        }
    }

    private bool IsOn
    {
        get
        {
            foreach (var source in Sources)
            {
                if (source.IsActive)
                    return true;
            }
            return Sources.Count == 0;
        }
    }

    private void Take(in InputEvent happened)
    {
        switch (happened.Kind)
        {
            case InputKind.PointerMove:
                Move(Of(happened), happened.Position);
                break;
            case InputKind.PointerDown:
                var pressing = Of(happened);
                Move(pressing, happened.Position);
                Press(pressing, happened.Button);
                break;
            case InputKind.PointerUp:
                var releasing = Of(happened);
                Move(releasing, happened.Position);
                Release(releasing, happened.Button);
                // A finger is gone when it is lifted.
                if (releasing.Id != 0)
                {
                    Hover(releasing, null);
                    pointers.Remove(releasing.Id);
                }
                break;
            case InputKind.Wheel:
                var turning = Of(happened);
                var target = Find(turning.Position);
                Tell(Handler<IScrollHandler>(target, PointerEventKind.Scroll), PointerEventKind.Scroll, turning.Event(target) with { Wheel = happened.Wheel });
                break;
            default:
                NoteHeld(happened);
                if (Focus is not null)
                    TellFocus(happened);
                break;
        }
    }

    private Pointer Of(in InputEvent happened)
    {
        if (!pointers.TryGetValue(happened.Pointer, out var pointer))
        {
            var at = happened.Kind == InputKind.Wheel ? World.Input.PointerPosition : happened.Position;
            pointers.Add(happened.Pointer, pointer = new(happened.Pointer) { Position = at });
        }
        return pointer;
    }

    private void Move(Pointer pointer, Vector2 to)
    {
        pointer.Delta = to - pointer.Position;
        pointer.Position = to;
        if (pointer.Delta == default)
            return;
        foreach (var hold in pointer.Holds)
        {
            if (hold.Dragger is not { } dragger || !IsActive(dragger))
                continue;
            if (!hold.IsDragging)
            {
                if (!dragger.DragsAtOnce && Vector2.Distance(hold.Start, to) < DragDistance)
                    continue;
                hold.IsDragging = true;
                LosePress(pointer, hold);
                Tell(dragger, PointerEventKind.BeginDrag, pointer.Event(pointer.Target, hold));
            }
            Tell(dragger, PointerEventKind.Drag, pointer.Event(pointer.Target, hold));
        }
    }

    private void Press(Pointer pointer, int button)
    {
        var target = Find(pointer.Position);
        Hover(pointer, target);
        if (Focus is Component focused && !IsAbove(focused.Transform, target?.Transform))
            SetFocus(null);

        var hold = pointer.Hold(button);
        hold.Start = pointer.Position;
        hold.Presser = Handler<IPressHandler>(target, PointerEventKind.Press);
        hold.Clicker = Handler<IClickHandler>(target, PointerEventKind.Click);
        hold.Dragger = Handler<IDragHandler>(target, PointerEventKind.BeginDrag);
        hold.IsDragging = false;
        var e = pointer.Event(target, hold);
        Tell(hold.Dragger, PointerEventKind.Grab, e);
        Tell(hold.Presser, PointerEventKind.Press, e);
    }

    private void Release(Pointer pointer, int button)
    {
        var hold = pointer.Hold(button);
        var target = Find(pointer.Position);
        var e = pointer.Event(target, hold);
        var (presser, clicker, dragger) = (hold.Presser, hold.Clicker, hold.IsDragging ? hold.Dragger : null);
        hold.Clear();

        Tell(presser, PointerEventKind.Release, e);
        if (dragger is not null)
        {
            Tell(Handler<IDropHandler>(target, PointerEventKind.Drop), PointerEventKind.Drop, e);
            Tell(dragger, PointerEventKind.EndDrag, e);
        }
        else if (clicker is not null && Handler<IClickHandler>(target, PointerEventKind.Click) == clicker)
        {
            var now = World.Time.UnscaledNow;
            var isNext = hold.LastClicked == clicker && now - hold.LastClick <= DoubleClickSeconds;
            (hold.LastClicked, hold.LastClick, hold.Clicks) = (clicker, now, isNext ? hold.Clicks + 1 : 1);
            Tell(clicker, PointerEventKind.Click, e with { Clicks = hold.Clicks });
        }
    }

    /// <summary>Tells those that the pointer left, then those that it entered; whoever holds both places hears nothing.</summary>
    private void Hover(Pointer pointer, SceneObject? target)
    {
        if (pointer.Target == target && (target is null || !target.Destroyed))
            return;
        pointer.Target = target;
        var now = hovered;
        now.Clear();
        for (var at = target?.Transform; at is not null; at = at.Parent)
        {
            for (var i = 0; i < at.Owner.Components.Count; i++)
            {
                if (at.Owner.Components[i] is IHoverHandler handler && IsActive(handler) && handler.Wants(PointerEventKind.Enter))
                    now.Add(handler);
            }
        }
        var before = pointer.Over;
        (pointer.Over, hovered) = (now, before);
        var e = pointer.Event(target);
        foreach (var handler in before)
        {
            if (!now.Contains(handler))
                Tell(handler, PointerEventKind.Exit, e);
        }
        for (var i = now.Count - 1; i >= 0; i--)
        {
            if (!before.Contains(now[i]))
                Tell(now[i], PointerEventKind.Enter, e);
        }
        before.Clear();
    }

    private void LosePress(Pointer pointer, Hold hold)
    {
        var presser = hold.Presser;
        (hold.Presser, hold.Clicker) = (null, null);
        Tell(presser, PointerEventKind.PressLost, pointer.Event(pointer.Target, hold));
    }

    private void LetGo()
    {
        foreach (var (_, pointer) in pointers)
        {
            foreach (var hold in pointer.Holds)
            {
                LosePress(pointer, hold);
                if (hold.IsDragging)
                    Tell(hold.Dragger, PointerEventKind.EndDrag, pointer.Event(null, hold));
                hold.Clear();
            }
            Hover(pointer, null);
        }
    }

    private static T? Handler<T>(SceneObject? from, PointerEventKind kind) where T : class, IPointerHandler
    {
        for (var at = from?.Transform; at is not null; at = at.Parent)
        {
            for (var i = 0; i < at.Owner.Components.Count; i++)
            {
                if (at.Owner.Components[i] is T handler && IsActive(handler) && handler.Wants(kind))
                    return handler;
            }
        }
        return null;
    }

    private static bool IsActive(IPointerHandler handler) => handler is Component { IsActive: true };

    private static bool IsAbove(Transform above, Transform? at)
    {
        while (at is not null && at != above)
            at = at.Parent;
        return at is not null;
    }

    private static void Tell(IPointerHandler? handler, PointerEventKind kind, in PointerEvent e)
    {
        if (handler is null || !IsActive(handler))
            return;
        try
        {
            switch (kind)
            {
                case PointerEventKind.Press: ((IPressHandler)handler).OnPress(e); break;
                case PointerEventKind.Release: ((IPressHandler)handler).OnRelease(e); break;
                case PointerEventKind.PressLost: ((IPressHandler)handler).OnPressLost(e); break;
                case PointerEventKind.Click: ((IClickHandler)handler).OnClick(e); break;
                case PointerEventKind.Enter: ((IHoverHandler)handler).OnEnter(e); break;
                case PointerEventKind.Exit: ((IHoverHandler)handler).OnExit(e); break;
                case PointerEventKind.Grab: ((IDragHandler)handler).OnGrab(e); break;
                case PointerEventKind.BeginDrag: ((IDragHandler)handler).OnBeginDrag(e); break;
                case PointerEventKind.Drag: ((IDragHandler)handler).OnDrag(e); break;
                case PointerEventKind.EndDrag: ((IDragHandler)handler).OnEndDrag(e); break;
                case PointerEventKind.Drop: ((IDropHandler)handler).OnDrop(e); break;
                case PointerEventKind.Scroll: ((IScrollHandler)handler).OnScroll(e); break;
            }
        }
        catch (Exception failure)
        {
            EngineConsole.Exception(failure);
        }
        // Everything on one object hears of hovering; the rest goes to a single handler.
        if (handler is Component and not EventTrigger && kind is not (PointerEventKind.Enter or PointerEventKind.Exit))
            ((Component)handler).Get<EventTrigger>()?.Overhear(kind, e);
    }

    /// <summary>Within one frame keys go down and up again, so the state at its end says nothing.</summary>
    private void NoteHeld(in InputEvent happened)
    {
        var key = happened.Key switch
        {
            Key.Shift => HeldKeys.Shift,
            Key.Control => HeldKeys.Control,
            Key.Alt => HeldKeys.Alt,
            _ => HeldKeys.None,
        };
        if (happened.Kind == InputKind.KeyDown)
            held |= key;
        else if (happened.Kind == InputKind.KeyUp)
            held &= ~key;
    }

    private void TellFocus(in InputEvent happened)
    {
        try { Focus!.OnKey(happened, held); }
        catch (Exception failure) { EngineConsole.Exception(failure); }
    }

    private sealed class Pointer(int id)
    {
        public readonly int Id = id;
        public readonly List<Hold> Holds = [];
        public List<IHoverHandler> Over = [];
        public Vector2 Position, Delta;
        public SceneObject? Target;

        public Hold Hold(int button)
        {
            foreach (var hold in Holds)
            {
                if (hold.Button == button)
                    return hold;
            }
            Holds.Add(new(button));
            return Holds[^1];
        }

        /// <summary>Else what was clicked last would keep its whole scene in memory.</summary>
        public void ForgetTheDead()
        {
            foreach (var hold in Holds)
            {
                if (hold.LastClicked is Component { Destroyed: true })
                    hold.LastClicked = null;
            }
        }

        public PointerEvent Event(SceneObject? target, Hold? hold = null) => new(Position, Delta)
        {
            Pointer = Id,
            Target = target,
            Button = hold?.Button ?? 0,
            PressPosition = hold?.Start ?? Position,
            Dragged = hold is { IsDragging: true, Dragger: Component dragged } ? dragged.Owner : null,
        };
    }

    /// <summary>A button from its press to its release, and those who hear of it.</summary>
    private sealed class Hold(int button)
    {
        public readonly int Button = button;
        public Vector2 Start;
        public IPressHandler? Presser;
        public IClickHandler? Clicker, LastClicked;
        public IDragHandler? Dragger;
        public bool IsDragging;
        public double LastClick;
        public int Clicks;

        public void Clear() => (Presser, Clicker, Dragger, IsDragging) = (null, null, null, false);
    }
}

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
