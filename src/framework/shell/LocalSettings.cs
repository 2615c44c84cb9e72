/*
 * Offers a server address for RPC tests, read from a built-in settings asset at a fixed path.
 */
namespace KXFrameWork.Common;

public sealed class LocalSettings : Asset
{
    public string RpcTestServerURL = "http://127.0.0.1:10005/";
}

public sealed class LocalSettingsImpl : SingletonI<LocalSettingsImpl, IRpcClientTestLocalSettings>, IRpcClientTestLocalSettings
{
    public const string LoadPath = "KXFrameWork/LocalSettings/Default";

    /// <summary>
    /// The asset is looked up at the first read and the outcome kept, even a null, so one added
    /// later goes unnoticed while the program runs.
    /// </summary>
    private readonly Lazy<LocalSettings?> settings = new(static () => World.Current.Assets.BuiltIn.Get<LocalSettings>(LoadPath));

    /// <summary>Null when nobody has authored one.</summary>
    public string? ServerURL => settings.Value?.RpcTestServerURL;
}

/// <summary>Where developers keep what they try things out with.</summary>
public sealed class MWTestConfig : KXSingletonScriptable<MWTestConfig>
{
    public string m_GamePath = "";
    public string m_GendataToolPath = "";
}
