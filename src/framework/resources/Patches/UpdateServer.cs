namespace Corvane.ResourceManager;

/// <summary>Who publishes new versions of the game.</summary>
public static class UpdateServer
{
    /// <summary>The packed setting "updateserver", or the option "UpdateServer.txt" for who tries out another. Null for a game that is never updated.</summary>
    public static string? Address => KXRuntimeOptions.ReadOrDefault("UpdateServer.txt", KXEngineEnv.GetRuntimeConfig("updateserver"))?.Trim().TrimEnd('/') is { Length: > 0 } address ? address : null;

    /// <summary>The player would rather play now than wait for it. Nobody asks again before the next start.</summary>
    public static bool IsSkipped { get; set; }

    /// <summary>The game looks for a new version before it begins.</summary>
    public static bool IsWanted => Address is not null && !IsSkipped && !KXRuntimeOptions.Has("Skip_CheckVersion");

    /// <summary>Where a branch's newest version is described.</summary>
    public static string Index(string branch) => $"{Address}/rv58index/{branch}/gameversion.xml";

    /// <summary>What an index says is believed, so nobody may have changed it on its way.</summary>
    /// <exception cref="InvalidDataException">It could have been changed.</exception>
    public static void MustBeSafe(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || !(address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback)))
            throw new InvalidDataException($"更新地址[{url}]必须使用https");
    }
}
