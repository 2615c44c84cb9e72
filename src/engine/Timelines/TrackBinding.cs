namespace Engine;

/// <summary>The object that the clips of a track act on.</summary>
public sealed class TrackBinding
{
    public string Track { get; set; } = "";
    public SceneObject? Target { get; set; }
}
