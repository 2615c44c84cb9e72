namespace K7.BattleGUI;

/// <summary>
/// Keeps what its camera shows as large as the canvases of the screen, and at the lower edge: a unit is 108 of theirs.
/// </summary>
public sealed class CardLens : Component
{
    private const float Height = 10, Overlap = 0.05f;

    /// <summary>On narrow screens the field ends above the cards: this lets it sink into the dark.</summary>
    public SpriteRenderer m_FieldEnd = null!;

    protected override void OnUpdate()
    {
        if (Get<Camera>() is not { } camera)
            return;
        var screen = World.Screen;
        camera.Height = Height * MathF.Max(1, 16f / 9 * screen.Height / screen.Width);
        var room = camera.Height - Height;
        Transform.Position = Transform.Position with { y = room / 2 };
        m_FieldEnd.Enabled = room > 0.01f;
        var fade = m_FieldEnd.Transform;
        fade.Position = fade.Position with { y = room - Height / 2 + m_FieldEnd.Bounds.Size.y / 2 - Overlap };
    }
}
