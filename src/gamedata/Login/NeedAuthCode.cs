/*
 * Names the outcomes of a call as strings and turns refusals into text for the player.
 */
namespace RV58.Server.Shared;

/// <summary>Why a host refused a call.</summary>
public static class NeedAuthCode
{
    public const string OK = "OK";
    public const string Error = "Error";
    public const string TokenInvalid = "TokenInvalid";
    public const string MinorsForbidden = "MinorsForbidden";
    public const string Timeout = "Timeout";

    /// <summary>
    /// Only three codes have their own text; null, "Error" and unknown strings all get the general
    /// server error.
    /// </summary>
    public static string GetCodeMessage(string? code) => code switch
    {
        TokenInvalid => "登录信息失效，请重新登录",
        MinorsForbidden => "您处于禁用时间段登录，系统将强制下线休息，请合理安排游戏时间，注意休息。",
        Timeout => "服务器调用超时",
        _ => "服务器调用错误",
    };
}
