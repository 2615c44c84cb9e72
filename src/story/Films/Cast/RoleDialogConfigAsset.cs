namespace ZiruZudidu;

/// <summary>How somebody looks while he speaks. Two lines have the same speaker when the names of these assets are equal.</summary>
public sealed class RoleDialogConfigAsset : Asset
{
    private const string Default = "默认";

    public new string Name = "";
    public string ShowName = "";
    public List<DialogHeadConfig> Heads = [];

    /// <summary>His face in the default portrait.</summary>
    public DialogHeadAnimationConfig HeadAnimationConfig = new();
    public DialogHeadTalkAnimationConfig DialogTalkAnimationConfig = new();

    public Sprite? GetHead(string name) => Heads.Find(head => head.Name == name)?.Head;
    public Sprite? GetDefaultHead() => GetHead(Default);
    public List<string> GetKeys() => [.. Heads.Select(head => head.Name)];
}
