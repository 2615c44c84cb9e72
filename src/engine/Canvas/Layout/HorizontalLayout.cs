namespace Engine;

/// <summary>Children side by side, from the left.</summary>
public sealed class HorizontalLayout : LineLayout
{
    private protected override Axis Line => Axis.X;
}
