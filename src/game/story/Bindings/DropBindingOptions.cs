namespace Scripts.GameMap;

/// <summary>What authors can choose from for a <see cref="SceneBindingOption"/>.</summary>
public sealed class DropBindingOptions
{
    public SceneObjectBindingV2? Bindings;
    public List<string> Groups = [];
    public Dictionary<string, List<string>> Keys = [];
}
