namespace Engine;

/// <summary>Shows how much there is of something.</summary>
public sealed class ProgressBar : Component
{
    /// <summary>0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            Show();
        }
    } = 1;

    /// <summary>Grows inside its parent, from one side to the other.</summary>
    public RectTransform? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>The side where nothing is.</summary>
    public Side From { get; set; }

    protected internal override void OnWake() => Show();

    private void Show() => BarFill.Stretch(Fill, From, Value);
}
