using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The story and what it remembers.</summary>
public static partial class GameHostApi_Ext_RpgService
{
    [Flying] public static partial Task<bool> ContainsFlag(this GameHostApi api, RpgDomain type, string flag, params object[] members);
    [Flying] public static partial Task<bool> ContinueStory(this GameHostApi api, string storyId, params object[] members);
    [Flying] public static partial Task<double> GetFlagValue(this GameHostApi api, RpgDomain type, string flag, params object[] members);
    [Flying] public static partial Task<bool> IncreaseFlag(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members);
    [Flying] public static partial Task<bool> NewChapter(this GameHostApi api, string chapterId, params object[] members);
    [Flying] public static partial Task<bool> RunServerScript(this GameHostApi api, CMsgRunServerScript clientEnv, params object[] members);
    [Flying] public static partial Task<bool> SetFlagValue(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members);
    [Flying] public static partial Task<bool> SwitchToSceneInChapter(this GameHostApi api, string sceneKey, params object[] members);
}
