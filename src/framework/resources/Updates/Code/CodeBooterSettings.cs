namespace KXFrameWork.Code;

/// <summary>Whether the game's code may come with updates. Without this asset it is the code that was shipped.</summary>
public sealed class CodeBooterSettings : Asset
{
    public const string LoadPath = "KXFrameWork/LocalSettings/CodeBooter";

    public bool Enabled;
}
