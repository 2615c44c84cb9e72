namespace Engine;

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

/// <summary>
/// Lets pointers and keys reach the canvases of all scenes. As long as a world has event sources, one of them must be
/// active; switching it off deafens every button at once.
/// </summary>
public sealed class EventSource : Component
{
    protected internal override void OnWake() => World.System<InputRouter>().Sources.Add(this);
    protected internal override void OnDestroyed() => World.System<InputRouter>().Sources.Remove(this);
}

/// <summary>Finds what the pointer touches where no canvas covers it: on a camera, the things it sees.</summary>
public interface IPointerPicker
{
    /// <summary>What the picker with the highest number finds lies in front.</summary>
    int Order { get; }

    SceneObject? Pick(Vector2 pixels);
}
