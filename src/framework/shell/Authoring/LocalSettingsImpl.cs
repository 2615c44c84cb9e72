namespace KXFrameWork.Common;

public sealed class LocalSettingsImpl : SingletonI<LocalSettingsImpl, IRpcClientTestLocalSettings>, IRpcClientTestLocalSettings
{
    public const string LoadPath = "KXFrameWork/LocalSettings/Default";

    private readonly Lazy<LocalSettings?> settings = new(static () => World.Current.Assets.BuiltIn.Get<LocalSettings>(LoadPath));

    /// <summary>Null when nobody has authored one.</summary>
    public string? ServerURL => settings.Value?.RpcTestServerURL;
}
