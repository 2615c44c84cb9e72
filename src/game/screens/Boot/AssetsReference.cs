namespace QinglanValley;

/// <summary>Keeps assets in memory that nothing else refers to.</summary>
public sealed class AssetsReference : Asset
{
    public List<SceneObject> Prefabs = [];
    public List<AnimationController> Controllers = [];
    public List<AudioClip> AudioClips = [];
    public List<Sprite> Sprites = [];
    public List<Texture> Textures = [];
    public List<TextAsset> TextAssets = [];
    public List<Asset> Assets = [];
}
