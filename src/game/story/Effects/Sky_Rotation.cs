namespace Scripts.GameMap;

/// <summary>The sky turns slowly, a little with each frame.</summary>
public sealed class Sky_Rotation : Component
{
    private const float Degrees = 0.016f;

    protected override void OnUpdate() => Scenes.First<Sky>()?.Turn += Degrees;
}
