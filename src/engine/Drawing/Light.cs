namespace Engine;

/// <summary>The light of a scene: it colours everything that cameras see, but for what shines by itself.</summary>
public sealed class Light : Component, IColored
{
    public Color Color { get; set; } = Color.White;

    protected internal override void OnEnabled() => World.System<Renderer>().Light = this;
}
