using K7.ServerAPI;

namespace QinglanValley.Tests;

/// <summary>How far the stories of the maps are for the player who is logged in.</summary>
internal static class StoryState
{
    public static string Get(string name) => GameHostApiCtrl.Current!.Root!.RpgData.GetDomainParas().GetString(name);

    /// <summary>Only in this process: the game host keeps what it knows.</summary>
    public static void Set(string name, string value) => GameHostApiCtrl.Current!.Root!.RpgData.GetDomainParas().SetString(name, value);
}
