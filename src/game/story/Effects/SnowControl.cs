namespace Scripts.GameMap;

/// <summary>Says how much snow lies: drawings read it as "Snow".</summary>
public sealed class SnowControl : Component
{
    public float Snow;

    protected override void OnUpdate() => World.System<Renderer>().Values["Snow"] = new(Snow, 0, 0, 0);
}
