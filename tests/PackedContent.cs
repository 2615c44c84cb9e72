namespace Engine;

/// <summary>The content that the game's build packed beside the program.</summary>
internal static class PackedContent
{
    public static void OpenPackedContent(this World world)
    {
        var configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        world.Assets.OpenFolder(Path.Combine(AppContext.BaseDirectory, "../../App", configuration, "StreamingAssets"));
    }
}
