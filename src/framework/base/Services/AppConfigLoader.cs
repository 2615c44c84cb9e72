using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>
/// The program's settings by name, in any case. They come from the bound provider; code can override them and send one
/// name to another, before others read. A text that isn't the number or the truth value asked for is an error, in every
/// form.
/// </summary>
public static class AppConfigLoader
{
    private static readonly Dictionary<string, string> overrides = [];
    private static Dictionary<string, string> redirects = [];
    private static IAppConfigProvider? provider;

    private static IAppConfigProvider Provider => provider ?? FindProvider() ?? throw new Exception(
        "程序编写错误，当前项目没有绑定 Solo<IAppConfigProvider>和Solo<IDefaultAppConfigProvider>");

    /// <summary>Null when nobody has set it.</summary>
    public static string? LoadAppConfigIf(string key) => Find(key, Provider);

    // These need a value; blank is none.

    public static string LoadAppConfig(string key) =>
        TryLoadAppConfig(key, out var value) ? value : throw new Exception("没有配置 [" + key + "]");

    public static ushort LoadAppConfigUShort(string key) => Parse<ushort>(LoadAppConfig(key));
    public static int LoadAppConfigInt(string key) => Parse<int>(LoadAppConfig(key));
    public static uint LoadAppConfigUInt(string key) => Parse<uint>(LoadAppConfig(key));

    public static string LoadAppConfigOrAlt(string name, string altName) =>
        LoadAppConfigIf(name) ?? LoadAppConfigIf(altName) ?? throw new Exception("请配置 [" + name + "]");

    public static bool TryLoadAppConfig(string key, [NotNullWhen(true)] out string? value) =>
        (value = LoadAppConfigIf(key)).Visible();

    public static bool TryLoadAppConfigInt(string key, out int value) => TryLoad(key, out value);
    public static bool TryLoadAppConfigUint(string key, out uint value) => TryLoad(key, out value);

    public static bool NotEmptyInAppConfig(string key) => LoadAppConfigIf(key).Visible();
    public static bool EmptyInAppConfig(string key) => !NotEmptyInAppConfig(key);

    // These keep what the caller has when nobody has set another value. A program without settings has set none.

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static string? SafeLoadAppConfig(string key, string? defaultValue) =>
        Find(key, provider ?? FindProvider()) ?? defaultValue;

    public static T SafeLoadAppConfig<T>(string key, T defaultValue) where T : IParsable<T>
    {
        SafeUpdateAppConfig(key, ref defaultValue);
        return defaultValue;
    }

    public static void SafeLoadAppConfig<T>(string key, ref T attr) where T : IParsable<T> =>
        SafeUpdateAppConfig(key, ref attr);

    /// <summary>True when there was a value.</summary>
    public static bool SafeUpdateAppConfig<T>(string key, ref T value) where T : IParsable<T>
    {
        if (Find(key, provider ?? FindProvider()) is not { } text)
            return false;
        value = Parse<T>(text);
        return true;
    }

    public static void Override(IEnumerable<KeyValuePair<string, string>> configDict)
    {
        foreach (var (key, value) in configDict)
            overrides[key.ToLowerInvariant()] = value;
    }

    /// <summary>From now on who asks for a key gets the value of another one; earlier such rules end.</summary>
    public static void Redirect(IEnumerable<KeyValuePair<string, string>> dict) =>
        redirects = dict.ToDictionary(one => one.Key.ToLowerInvariant(), one => one.Value.ToLowerInvariant());

    /// <summary>Everything that is set, in the order of the names.</summary>
    public static Dictionary<string, string?> GetAllConfigs()
    {
        var all = Provider.Keys.ToDictionary(key => key, Provider.Get);
        foreach (var (key, value) in overrides)
            all[key] = value;
        foreach (var (key, target) in redirects)
            if (all.TryGetValue(target, out var value))
                all[key] = value;
        return new(all.OrderBy(one => one.Key, StringComparer.CurrentCulture));
    }

    private static bool TryLoad<T>(string key, out T value) where T : struct, IParsable<T>
    {
        var has = TryLoadAppConfig(key, out var text);
        value = has ? Parse<T>(text!) : default;
        return has;
    }

    private static T Parse<T>(string text) where T : IParsable<T> => T.Parse(text, CultureInfo.InvariantCulture);

    private static string? Find(string key, IAppConfigProvider? among)
    {
        key = key.ToLowerInvariant();
        key = redirects.GetValueOrDefault(key, key);
        return overrides.TryGetValue(key, out var value) ? value : among?.Get(key);
    }

    private static IAppConfigProvider? FindProvider()
    {
        var found = Solo<IAppConfigProvider>.One ?? Solo<IDefaultAppConfigProvider>.One;
        if (found is not null && Interlocked.CompareExchange(ref provider, found, null) is null)
            Mini.Info(
                KXRuntimeOptions.Has("Log_ShowAppConfigProvider", false),
                "使用AppConfigProvider [{0}]", found.GetType().GetSourceName());
        return provider;
    }
}
