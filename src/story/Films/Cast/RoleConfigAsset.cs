namespace ZiruZudidu;

/// <summary>A role of films: its name, what stands on the stage for it, and how that moves.</summary>
public sealed class RoleConfigAsset : Asset
{
    private const string Default = "默认";

    public new string Name = "";
    public SceneObject? Prefab;

    /// <summary>How high above its feet cameras look.</summary>
    public float LookAtHeight;
    public List<AnimationConfig> Animations = [];

    public AnimationClip? GetAnimation(string name) => Animations.Find(one => one.Name == name)?.Clip;
    public AnimationClip? GetDefaultAnimation() => GetAnimation(Default);
}
