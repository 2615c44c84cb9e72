namespace K7.BattleGUI;

/// <summary>
/// Keeps what its camera shows as large as the canvases of the screen, and at the lower edge: a unit is 108 of theirs.
/// </summary>
public sealed class CardLens : Component
{
    private const float Height = 10;

    protected override void OnUpdate()
    {
        if (Get<Camera>() is not { } camera)
            return;
        var screen = World.Screen;
        camera.Height = Height * MathF.Max(1, 16f / 9 * screen.Height / screen.Width);
        Transform.Position = Transform.Position with { y = (camera.Height - Height) / 2 };
    }
}
