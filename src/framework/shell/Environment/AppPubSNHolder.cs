/*
 * Puts the build's name together when Value is first read and keeps it in a static field, so
 * whatever changes in its sources afterwards no longer shows.
 */
namespace KXFrameWork.Common;

public static class AppPubSNHolder
{
    private static string? value;

    /// <summary>Names the build in logs and reports: what was published, for which system, how compiled, which version, when.</summary>
    public static string Value => value ??= Make();

    private static string Make()
    {
        // Null parts drop out below. A version key that is missing or not visible gives way to the
        // product name.
        var parts = new List<string?>
        {
            Container.TryResolveNamed<string>(KXEngineEnv.OSExtraKey, false),
            Solo<IHasAppVersionKey>.One?.AppVersionKey is { } key && key.Visible() ? key : KXAppEngine.ProductName,
            KXEngineEnv.PlatformShortName + (KXEngineEnv.Platform == (int)EnginePlatform.IPhone ? "" : CodeLetter),
            KXCommon.KXShortVersion,
            KXEngineEnv.CurrentBuildMMDD,
        };
        return string.Join(' ', parts.Where(part => part is not null).Select(part => part!.Trim()));
    }

    /// <summary>
    /// Capitals stand for a known mode, small letters for one inferred from expression support:
    /// null with support gives "m".
    /// </summary>
    private static string CodeLetter => AheadOfTimeHolder.Enabled switch
    {
        true => "C",
        false => "M",
        null => AheadOfTimeHolder.SupportExpressionCompile ? "m" : "c",
    };
}
