namespace Scripts.GameMap;

/// <summary>The flags of the whole story as authors left them: what graphs change doesn't reach this copy.</summary>
public static class GlobalStoryKeyCtrl
{
    public const string path = FlagSetCtrl.Path + "/StoryFlagSet.asset";

    public static StoryFlagSet? Flags { get; } = World.Current.Assets.Get<StoryFlagSet>(path)?.Copy();
}
