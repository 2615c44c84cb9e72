namespace KXFrameWork.Common;

/// <summary>
/// The settings that a build of the game was packed with: texts in content/Resources/KXFrameWork/RuntimeConfig, whose names
/// are in small letters.
/// </summary>
public sealed class AppConfigProviderEngine : SingletonI<AppConfigProviderEngine, IAppConfigProvider>, IAppConfigProvider
{
    public string[] Keys =>
    [
        .. (World.CurrentOrNull?.Assets.BuiltIn.Keys ?? [])
            .Where(key => key.StartsWith(KXEngineEnv.RuntimeConfigAssetsRoot, StringComparison.Ordinal))
            .Select(Path.GetFileNameWithoutExtension)!,
    ];

    public string? Get(string key) => KXEngineEnv.GetRuntimeConfig(key)?.Trim();
}
