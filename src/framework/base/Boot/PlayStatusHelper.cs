namespace KXFrameWork.Common;

/// <summary>Whether the game runs, rather than an authoring tool or a console program.</summary>
public static class PlayStatusHelper
{
    public static bool Playing => !NotPlaying;
    public static bool NotPlaying => PlatformAware.RunInMSConsole || NotPlayingInEngineContext();
    public static bool NotPlayingInEngineContext() => Solo<IKnowPlayStatusInEditor>.One is { Playing: false };
}
