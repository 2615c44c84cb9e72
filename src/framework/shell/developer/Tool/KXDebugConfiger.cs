using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The devices of a developer, in a file where the tool was started.</summary>
public static class KXDebugConfiger
{
    private const string File = "KXDebugContext.json";

    private static readonly Lazy<Dictionary<string, DeivceInfo>> devices = new(static () =>
        File.TryReadAllText() is { } json ? KXJsonFacade.FromJson<Dictionary<string, DeivceInfo>>(json) ?? [] : []);

    public static Dictionary<string, DeivceInfo> DeviceNameIDDict => devices.Value;

    public static void Save() => File.WriteAllText(KXJsonFacade.ToJson(DeviceNameIDDict).IndentJsonG());
}
