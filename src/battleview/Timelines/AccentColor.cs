namespace K7.BattleGUI;

/// <summary>Gives the particles beside it the colour by which one knows the figure that they belong to.</summary>
public sealed class AccentColor : Component
{
    /// <summary>Light shines brighter than cloth.</summary>
    private const float Light = 0.25f;

    protected override void OnEnabled()
    {
        if (Get<ParticleSystem>() is not { } particles || FigureAbove()?.Drawing is not { } figure)
            return;
        var accent = Color.Lerp(figure.Accent, Color.White, Light);
        particles.Colors = [.. particles.Colors.Select(color => accent.WithAlpha(color.a))];
    }

    private Figure? FigureAbove()
    {
        for (var at = Transform.Parent; at is not null; at = at.Parent)
        {
            if (at.Owner.GetBelow<Figure>() is { } figure)
                return figure;
        }
        return null;
    }
}
