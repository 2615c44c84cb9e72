namespace Engine;

/// <summary>Children one below the other, from the top.</summary>
public sealed class VerticalLayout : LineLayout
{
    private protected override Axis Line => Axis.Y;
}
