using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The story and what it remembers.</summary>
public static class GameHostApi_Ext_RpgService
{
    public static Task<bool> ContainsFlag(this GameHostApi api, RpgDomain type, string flag, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync2(nameof(ContainsFlag), type, flag, CallDetail.Flying, members: members);

    public static Task<bool> ContinueStory(this GameHostApi api, string storyId, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(ContinueStory), storyId, CallDetail.Flying, members: members);

    public static Task<double> GetFlagValue(this GameHostApi api, RpgDomain type, string flag, params object[] members) =>
        api.RpcClient!.Expect<double>().CallAsync2(nameof(GetFlagValue), type, flag, CallDetail.Flying, members: members);

    public static Task<bool> IncreaseFlag(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync3(nameof(IncreaseFlag), type, flag, value, CallDetail.Flying, members: members);

    public static Task<bool> NewChapter(this GameHostApi api, string chapterId, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(NewChapter), chapterId, CallDetail.Flying, members: members);

    public static Task<bool> RunServerScript(this GameHostApi api, CMsgRunServerScript clientEnv, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(RunServerScript), clientEnv, CallDetail.Flying, members: members);

    public static Task<bool> SetFlagValue(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync3(nameof(SetFlagValue), type, flag, value, CallDetail.Flying, members: members);

    public static Task<bool> SwitchToSceneInChapter(this GameHostApi api, string sceneKey, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(SwitchToSceneInChapter), sceneKey, CallDetail.Flying, members: members);
}
