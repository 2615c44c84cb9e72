namespace Engine;

/// <summary>Shows which part of something long is in sight, and moves it.</summary>
public sealed class ScrollBar : Control, IDragHandler
{
    private float grip;

    /// <summary>0 where it begins, 1 at its other end.</summary>
    public float Value { get; private set; }

    /// <summary>The share that is in sight, and the length of the thumb.</summary>
    public float Size { get; private set; } = 1;

    /// <summary>The side where it begins.</summary>
    public Side From { get; set; } = Side.Bottom;

    /// <summary>Moves inside its parent. It hides while all is in sight.</summary>
    public RectTransform Thumb { get; set; } = null!;

    internal ScrollView? View { get; set; }

    /// <summary>The player moved it.</summary>
    public Action<float>? Changed { get; set; }

    bool IDragHandler.DragsAtOnce => true;

    public override void OnPress(PointerEvent e)
    {
        base.OnPress(e);
        if (e.Button != 0 || !IsUsable)
            return;
        // A press beside the thumb brings its middle there.
        grip = ShareAt(e) - Start;
        if (grip < 0 || grip > Length)
            grip = Length / 2;
        Follow(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Button == 0 && IsUsable)
            Follow(e);
    }

    protected internal override void OnWake() => Show(Value, Size);

    public void Show(float value, float size)
    {
        (Value, Size) = (Math.Clamp(value, 0, 1), Math.Clamp(size, 0, 1));
        BarFill.Span(Thumb, From, Start, Start + Length);
        Thumb.Owner.Active = Size < 1;
    }

    /// <summary>The thumb stays large enough to be grabbed.</summary>
    private float Length => MathF.Max(Size, 0.08f);
    private float Start => Value * (1 - Length);

    private float ShareAt(PointerEvent e) => BarFill.ShareAt((RectTransform)Thumb.Parent!, From, e.Position);

    private void Follow(PointerEvent e)
    {
        var value = Length < 1 ? Math.Clamp((ShareAt(e) - grip) / (1 - Length), 0, 1) : 0;
        if (value == Value)
            return;
        Show(value, Size);
        View.Alive()?.FollowBar(this);
        EngineConsole.Guard(Changed, value);
    }
}
