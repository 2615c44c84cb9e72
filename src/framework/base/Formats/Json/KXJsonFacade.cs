/*
 * Routes JSON calls to one of three engines, which are looked up as services when a call needs
 * them. Plain and G methods take ISSJson if UseSSFirst is on and one is bound, otherwise INJson;
 * the S and SYS methods insist on their own engine. Cloning, dictionaries and the YAML or JSON
 * output are built on these. The two settings classes steer the choice, and KXJson and the small
 * singletons offer the same functions as services.
 */
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Turns objects into JSON and back, with the engines that the program has bound.</summary>
public static class KXJsonFacade
{
    /// <summary>
    /// A missing engine shows only when a call needs it, as an exception that names the interface.
    /// </summary>
    private static INJson N => The<INJson>.May ?? throw new Mini.KXNullReferenceException("INJson没有注册");
    private static ISSJson S => The<ISSJson>.May ?? throw new Mini.KXNullReferenceException("ISSJson没有注册");
    private static ISysJson Sys => The<ISysJson>.May ?? throw new InvalidOperationException("ISysJson没有注册");

    /// <summary>
    /// Null means that INJson does the work. The setting is read at each call, so a change takes
    /// effect with the next one.
    /// </summary>
    private static ISSJson? PreferredS => KXJsonFacadeConfig.UseSSFirst ? The<ISSJson>.May : null;

    public static bool HasSSJson => The<ISSJson>.Exists;

    /// <summary>Which engines there are.</summary>
    public static string Info => "缺省Json库[{0}]: NJson{1} SysJson{2} SSJson{3}".f(
        PreferredS is not null ? "SS" : The<INJson>.Exists ? "NS" : "✗",
        Mark(The<INJson>.Exists), Mark(The<ISysJson>.Exists), Mark(HasSSJson));

    /// <summary>
    /// With UseSSFirst on but no ISSJson bound, this falls back to INJson without an error; it
    /// throws only if that is missing too.
    /// </summary>
    public static string ToJson(object? obj) => PreferredS is { } s ? s.ToJsonS(obj) : N.ToJsonN(obj);
    public static T? FromJson<T>(string str) => PreferredS is { } s ? s.FromJsonS<T>(str) : N.FromJsonN<T>(str);
    public static object? FromJson(string str, Type type) => PreferredS is { } s ? s.FromJsonS(str, type) : N.FromJsonN(str, type);

    /// <summary>
    /// Same as the methods without the G, preference included.
    /// </summary>
    public static string ToJsonG(object? obj) => ToJson(obj);
    public static T? FromJsonG<T>(string str) => FromJson<T>(str);
    public static object? FromJsonG(string str, Type type) => FromJson(str, type);

    /// <summary>
    /// Ignores UseSSFirst and throws when no ISSJson is bound.
    /// </summary>
    public static string ToJsonS(object? obj) => S.ToJsonS(obj);
    public static T? FromJsonS<T>(string str) => S.FromJsonS<T>(str);

    public static string ToJsonSYS(object? obj) => Sys.ToJsonSYS(obj);
    public static T? FromJsonSYS<T>(string str) => Sys.FromJsonSYS<T>(str);

    /// <summary>
    /// The copy is read back as T, the static type, even when the object is of a derived type, and
    /// it holds only what the engine writes and reads.
    /// </summary>
    public static T? CloneByJson<T>(T obj) => FromJson<T>(ToJson(obj));
    public static T? CloneByJsonS<T>(T obj) => FromJsonS<T>(ToJsonS(obj));

    /// <summary>Written by one engine and read by the other, to see that they agree.</summary>
    public static T? ToJsonNFromS<T>(T obj) => FromJsonS<T>(N.ToJsonN(obj));

    /// <inheritdoc cref="ToJsonNFromS"/>
    public static T? ToJsonSFromN<T>(T obj) => N.FromJsonN<T>(ToJsonS(obj));

    public static Dictionary<string, string>? ToStrDict(string str) => FromJson<Dictionary<string, string>>(str);

    /// <summary>
    /// The argument replaces UseSSFirst here: false goes to INJson even when that setting is on,
    /// and true still falls back to INJson when no ISSJson is bound.
    /// </summary>
    public static Dictionary<string, string>? ToStrDict(string str, bool ssFirst) =>
        ssFirst && The<ISSJson>.May is { } s ? s.FromJsonS<Dictionary<string, string>>(str) : N.FromJsonN<Dictionary<string, string>>(str);

    /// <summary>For people to read.</summary>
    public static (bool IsYaml, string Text) ToYamlOrJson(object? obj) =>
        Solo<IYamlTool>.Exists ? (true, YamlTool.ToYaml(obj)) : (false, ToJson(obj).IndentJsonG());

    public static (bool IsYaml, string Text, string File) SaveToYamlOrJson(object? obj, string fileWithOutExt)
    {
        var (isYaml, text) = ToYamlOrJson(obj);
        // The extension follows the format really used and is appended, not exchanged: "a/b"
        // becomes "a/b.yaml" with a YAML tool bound, "a/b.json" without.
        var file = fileWithOutExt + (isYaml ? ".yaml" : ".json");
        // Replaces a file that is already there.
        File.WriteAllText(file.CreateDirForFile(), text);
        return (isYaml, text, file);
    }

    private static string Mark(bool bound) => bound ? "✓" : "✗";
}

/// <summary>
/// Read by PreferredS at each call; the S and SYS methods don't look at it.
/// </summary>
public static class KXJsonFacadeConfig
{
    /// <summary>Prefers <see cref="ISSJson"/> where one is bound.</summary>
    public static bool UseSSFirst { get; set; }
}

/// <summary>
/// KXSmartJsonExtensions.UseSS asks this before it looks at the type, so while it is true, the
/// default, no type goes to ISysJson from there.
/// </summary>
public static class KXSmartJsonExtensionsConfig
{
    /// <summary>Leaves every type to the preferred engine.</summary>
    public static bool UseSSOnly { get; set; } = true;
}

/// <summary>JSON, and with it the platform's array pools.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class KXJson : AbsDynamicLinkLibraryAutoBootable<KXJson>
{
    public static void Link()
    {
        // Keeps the bindings and the boot entry below from being made again when Linked returns
        // true.
        if (Linked("KXJson", Link))
            return;
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        Solo<IKXDefaultJson, KXDefaultJson>.Bind();
        // The warm-up and its condition are handed over as methods, not called here.
        OrderedManualBootLoader.Add(
            typeof(KXArrayPoolWarmUpCtrl), 127, nameof(KXArrayPoolWarmUpCtrl),
            KXArrayPoolWarmUpCtrl.Enable_Do, KXArrayPoolWarmUpCtrl.Do);
    }
}

/// <summary>JSON for the libraries below this one.</summary>
public sealed class KXDefaultJson : SingletonI<KXDefaultJson, IKXDefaultJson>, IKXDefaultJson
{
    public string ToJson<T>(T obj) => KXJsonFacade.ToJson(obj);
    public T? FromJson<T>(string str) => KXJsonFacade.FromJson<T>(str);
}

/// <summary>
/// Offers the static JsonHelper as a service, for callers that know only the interface.
/// </summary>
public sealed class MLib461Tools : SingletonI<MLib461Tools, IMLib461Tools>, IMLib461Tools
{
    public string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict) =>
        JsonHelper.ConvertToJson(type, strDict);
}
