namespace Engine;

/// <summary>A number that players drag between two ends.</summary>
public class Slider : Control, IDragHandler
{
    private float value;

    public float Min { get; set => Limit(ref field, value); }
    public float Max { get; set => Limit(ref field, value); } = 1;
    public bool WholeNumbers { get; set; }

    public float Value
    {
        get => value;
        set
        {
            // While it is being loaded the ends may still be missing.
            var now = Owner.LivingWorld is null ? value : Limited(value);
            if (this.value == now)
                return;
            this.value = now;
            Show();
            EngineConsole.Guard(Changed, now);
        }
    }

    /// <summary>The side where <see cref="Min"/> is.</summary>
    public Side From { get; set; }

    /// <summary>Grows inside its parent.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Moves along its parent.</summary>
    public RectTransform? Knob { get; set; }

    /// <summary>After every change, by the player or by code.</summary>
    public Action<float>? Changed { get; set; }

    bool IDragHandler.DragsAtOnce => true;

    public override void OnPress(PointerEvent e)
    {
        base.OnPress(e);
        Follow(e);
    }

    public virtual void OnDrag(PointerEvent e) => Follow(e);

    protected internal override void OnWake()
    {
        value = Limited(value);
        Show();
    }

    private void Follow(PointerEvent e)
    {
        if (e.Button != 0 || !IsUsable)
            return;
        var area = (Knob ?? Fill)?.Parent as RectTransform ?? Rect;
        Value = Min + (Max - Min) * BarFill.ShareAt(area, From, e.Position);
    }

    private void Limit(ref float end, float to)
    {
        end = to;
        Value = value;
        Show();
    }

    private float Limited(float value)
    {
        if (WholeNumbers)
            value = MathF.Round(value);
        return float.IsNaN(value) ? Min : MathF.Max(Min, MathF.Min(Max, value));
    }

    private void Show()
    {
        var share = Max > Min ? (value - Min) / (Max - Min) : 0;
        BarFill.Stretch(Fill, From, share);
        BarFill.Span(Knob, From, share, share);
    }
}
