namespace Engine;

/// <summary>Something on a canvas that players use. It shows whether it is pointed at, pressed or off.</summary>
public abstract class Control : CanvasComponent, IPressHandler, IHoverHandler
{
    private const float FadeSeconds = 0.1f;

    private bool isOver, isPressed, wasDown, wasOff;
    private Graphic? shown;

    /// <summary>Off, it stands there grey and does nothing.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>What shows its state; without one, the picture or text on its own object.</summary>
    public Graphic? Target { get; set; }

    public Transition Transition { get; set; }

    public Color HoverTint { get; set; } = new(0.93f, 0.93f, 0.93f);
    public Color PressedTint { get; set; } = new(0.78f, 0.78f, 0.78f);
    public Color OffTint { get; set; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Stand in for the picture of <see cref="Target"/>; without one it stays.</summary>
    public Sprite? HoverPicture { get; set; }

    /// <inheritdoc cref="HoverPicture"/>
    public Sprite? PressedPicture { get; set; }

    /// <inheritdoc cref="HoverPicture"/>
    public Sprite? OffPicture { get; set; }

    /// <summary>The colour of the first text below while this is off.</summary>
    public Color? OffLabelColor { get; set; }

    /// <summary>How far the first text below sinks while this is pressed.</summary>
    public float LabelDrop { get; set; }

    /// <summary>The first text on this object or below it.</summary>
    public Label? Label => Owner.GetBelow<Label>(includeInactive: true);

    /// <summary>On, and so are all <see cref="CanvasGroup"/>s that hold it.</summary>
    public bool IsUsable
    {
        get
        {
            for (var at = Interactable ? Transform : null; at is not null; at = at.Parent)
            {
                if (at.Owner.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            }
            return Interactable;
        }
    }

    /// <summary>A picture that stands for what this holds, such as a tick; the pictures of the states go before it.</summary>
    private protected virtual Sprite? OwnPicture => null;

    public virtual void OnPress(PointerEvent e)
    {
        if (e.Button != 0)
            return;
        isPressed = true;
        if (IsUsable)
            World.System<InputRouter>().ReportPress(this);
    }

    public virtual void OnRelease(PointerEvent e) => isPressed = false;
    public virtual void OnPressLost(PointerEvent e) => isPressed = false;
    public virtual void OnEnter(PointerEvent e) => isOver = true;
    public virtual void OnExit(PointerEvent e) => isOver = false;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowState(atOnce: true);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        (isOver, isPressed) = (false, false);
    }

    protected internal override void OnUpdate() => ShowState(atOnce: false);

    private void ShowState(bool atOnce)
    {
        var isUsable = IsUsable;
        var isDown = isUsable && isPressed && isOver;
        if (isDown != wasDown && Label is { } label)
            label.Nudge = new(0, isDown ? -LabelDrop : 0);
        wasDown = isDown;
        if (OffLabelColor is not null && wasOff == isUsable && Label is { } text)
            (wasOff, text.ColorInstead) = (!isUsable, isUsable ? null : OffLabelColor);

        var target = Target.Alive() ?? Get<Graphic>();
        if (target != shown && shown is not null)
            Show(shown, Color.White, null);
        shown = target;
        if (target is null)
            return;
        var (tint, picture) = !isUsable ? (OffTint, OffPicture) : isDown ? (PressedTint, PressedPicture) : isOver ? (HoverTint, HoverPicture) : (Color.White, null);
        if (Transition != Transition.Tint)
            tint = Color.White;
        else if (!atOnce && target.Tint != tint)
            tint = Toward(target.Tint, tint, Time.UnscaledDelta / FadeSeconds);
        Show(target, tint, (Transition == Transition.Picture ? picture : null) ?? OwnPicture);
    }

    private static void Show(Graphic target, Color tint, Sprite? picture)
    {
        target.Tint = tint;
        if (target is Image image)
            image.Instead = picture;
    }

    private static Color Toward(Color from, Color to, float step)
    {
        return new(Channel(from.r, to.r), Channel(from.g, to.g), Channel(from.b, to.b), Channel(from.a, to.a));

        float Channel(float from, float to) => from + Math.Clamp(to - from, -step, step);
    }
}

/// <summary>How a control shows that it is pointed at, pressed or off.</summary>
public enum Transition
{
    /// <summary>The widget's picture is coloured.</summary>
    Tint,
    /// <summary>The widget's picture is replaced.</summary>
    Picture,
    None,
}
