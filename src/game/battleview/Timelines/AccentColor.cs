namespace K7.BattleGUI;

/// <summary>Gives the particles beside it the colour by which one knows the figure that they belong to.</summary>
public sealed class AccentColor : Component
{
    /// <summary>Light shines brighter than cloth.</summary>
    private const float Light = 0.25f;

    private Color[] authored = [], tinted = [];

    protected override void OnWake()
    {
        authored = Get<ParticleSystem>()?.Colors ?? [];
        tinted = new Color[authored.Length];
    }

    protected override void OnEnabled()
    {
        if (Get<ParticleSystem>() is not { } particles)
            return;
        particles.Colors = authored;
        if (FigureAbove()?.Drawing is not { } figure)
            return;
        var accent = Color.Lerp(figure.Accent, Color.White, Light);
        for (var i = 0; i < tinted.Length; i++)
            tinted[i] = accent.WithAlpha(authored[i].a);
        particles.Colors = tinted;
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
