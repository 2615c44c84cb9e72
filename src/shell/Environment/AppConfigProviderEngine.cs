namespace KXFrameWork.Common;

/// <summary>A game has no settings of its own: the default provider answers.</summary>
public sealed class AppConfigProviderEngine : SingletonI<AppConfigProviderEngine, IAppConfigProvider>, IAppConfigProvider
{
    public string? Get(string key) => null;
    public string[] Keys => [];
}
