namespace K7.BattleGUI.BattleGrid;

/// <summary>A bar that shows a share of <see cref="MaxValue"/>. What it loses stays pale for a moment.</summary>
public sealed class SimpleHpBar : Component
{
    private const float Lingers = 0.3f, Shrinks = 0.4f;

    private Color _Color = new(0.44f, 0.96f, 0.44f);
    private float hpValue, pale;

    public Image HpBar = null!;

    /// <summary>Lies behind the bar and shows what was lost.</summary>
    public Image? Lost;

    public float MaxValue = 1000;

    [NotAuthored]
    public float Value
    {
        get => hpValue;
        set
        {
            hpValue = value;
            var before = HpBar.Amount;
            HpBar.Amount = value / MaxValue;
            if (HpBar.Amount < before)
                pale = Lingers;
        }
    }

    [NotAuthored]
    public Color FullColour
    {
        get => _Color;
        set => HpBar.Color = _Color = value;
    }

    protected override void OnUpdate()
    {
        if (Lost is null)
            return;
        pale -= Time.Delta;
        var left = Lost.Amount - HpBar.Amount;
        if (left <= 0 || pale <= 0)
            Lost.Amount = left <= 0.002f ? HpBar.Amount : Lost.Amount - left * MathF.Min(1, Time.Delta / Shrinks * 3);
    }
}
