namespace Engine;

/// <summary>An object of the scene under the name by which clips ask for it.</summary>
public sealed class NamedObject
{
    public string Name { get; set; } = "";
    public SceneObject? Target { get; set; }
}
