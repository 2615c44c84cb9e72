using System.Diagnostics;
using TextField = System.Reflection.FieldInfo;

namespace K7.BattleSystem;

/// <summary>All content of battles by kind and key. It is loaded once and only read from then on.</summary>
public static class BattleAssetLoader
{
    private static readonly Type[] kinds =
    [
        typeof(RoleAsset), typeof(RoleModelAsset), typeof(SkillAsset), typeof(CardAsset), typeof(BuffAsset), typeof(TalentAsset),
        typeof(AffixAsset), typeof(AttributeAsset), typeof(FieldItemAsset), typeof(BattleConfigAsset),
    ];

    /// <summary>The fields that are never null.</summary>
    private static readonly Dictionary<Type, TextField[]> texts = kinds.ToDictionary(kind => kind, static kind => Array.FindAll(
        kind.GetFields(),
        field => field.FieldType == typeof(string)
            && (kind.IsDefined(typeof(NoNullStringToEmptyAttribute), true) || field.IsDefined(typeof(NoNullStringToEmptyAttribute), false))));

    private static Dictionary<Type, Dictionary<string, BattleAssetBase>> assets = [];

    public static bool Inited { get; private set; }

    public static async Task InitASync(bool forceReload = false)
    {
        if (Inited && !forceReload)
            return;
        var whole = Stopwatch.StartNew();
        var files = await The<IBattleAssetSource>.One.LoadAssetsInFolderAsync(BattleAssetUtility.AssetPath);
        var reading = whole.Elapsed;

        var loaded = kinds.ToDictionary(kind => kind, _ => new Dictionary<string, BattleAssetBase>());
        foreach (var (path, text) in files)
        {
            var asset = Read(path, text);
            if (!loaded[asset.GetType()].TryAdd(asset.Key, asset))
            {
                DefaultLogger.One.Error(asset.Key + "存在重复载入！");
                loaded[asset.GetType()][asset.Key] = asset;
            }
        }
        assets = loaded;
        Inited = true;
        DefaultLogger.One.Success(
            "载入战斗资源完成: [{0}种 / {1}个] [InitializeAsync {2}] [LoadAssetsInFolderAsync {3}]",
            loaded.Values.Count(kind => kind.Count > 0), files.Count, whole.Elapsed, reading);
    }

    /// <summary>Null when there is none of that kind.</summary>
    public static T? Get<T>(string? key) where T : BattleAssetBase =>
        key is null ? null : Kind<T>().GetValueOrDefault(key) as T;

    public static IEnumerable<T> GetAll<T>() where T : BattleAssetBase => Kind<T>().Values.Cast<T>();

    public static bool Has<T>(string? key) where T : BattleAssetBase => Get<T>(key) is not null;

    private static Dictionary<string, BattleAssetBase> Kind<T>()
    {
        Mini.ThrowIfFalse(Inited, "程序编写错误：BattleAssetLoader没有初始化");
        return assets[typeof(T)];
    }

    /// <param name="path">Its folder says what a file holds: "RoleAsset/shi_pan.yaml".</param>
    /// <exception cref="InvalidDataException">The text is no such asset.</exception>
    public static BattleAssetBase Read(string path, string text)
    {
        var folder = path[..Math.Max(path.IndexOf('/'), 0)];
        var kind = Array.Find(kinds, kind => kind.Name == folder)
            ?? throw new InvalidDataException($"{path}: “{folder}”不是战斗资源的种类");
        try
        {
            var asset = (BattleAssetBase)YamlRecords.Read(text, kind)!;
            asset.Key = Path.GetFileNameWithoutExtension(path);
            foreach (var field in texts[kind])
            {
                if (field.GetValue(asset) is null)
                    field.SetValue(asset, "");
            }
            return asset;
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"{path}: {e.Message}", e);
        }
    }
}

/// <summary>Where the content of battles comes from. The program binds one.</summary>
public interface IBattleAssetSource : ISolo
{
    /// <summary>All files below a folder, by their path there: "RoleAsset/shi_pan.yaml".</summary>
    Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder);

    /// <summary>The cells of a field; null when there is no such file.</summary>
    byte[]? LoadField(string key);
}

/// <summary>Reads authored content as it lies on the disk, for tools and servers.</summary>
/// <param name="root">The folder that holds "Assets".</param>
public sealed class FolderAssetSource(string root) : IBattleAssetSource
{
    public Task<IReadOnlyList<KeyValuePair<string, string>>> LoadAssetsInFolderAsync(string folder) => Task.Run(() =>
    {
        var top = Path.Combine(root, folder);
        return (IReadOnlyList<KeyValuePair<string, string>>)[..
            Directory.EnumerateFiles(top, "*.yaml", SearchOption.AllDirectories)
                .Order(StringComparer.Ordinal)
                .Select(file => KeyValuePair.Create(Path.GetRelativePath(top, file).Replace('\\', '/'), File.ReadAllText(file)))];
    });

    public byte[]? LoadField(string key)
    {
        var cells = Path.Combine(root, key);
        if (File.Exists(cells))
            return File.ReadAllBytes(cells);
        var rule = Path.ChangeExtension(cells, ".yaml");
        return File.Exists(rule) ? DirectProtoBufTools.Serialize(BattleFieldRule.Read(File.ReadAllText(rule)).ToCells()) : null;
    }
}

/// <summary>Checks in a running game that the battle assets are there.</summary>
public static class BattleAssetLoaderFixture
{
    /// <summary>Doesn't wait for the end, which is in the log.</summary>
    public static void Test() => Task.Run(async () =>
    {
        await DoAddressable();
        await TestAsync();
    }).CatchAndLogFatal("未捕获异常", DefaultLogger.Uncatched);

    /// <summary>Whether the bound source has them.</summary>
    public static async Task DoAddressable()
    {
        var files = await The<IBattleAssetSource>.One.LoadAssetsInFolderAsync(BattleAssetUtility.AssetPath);
        Mini.ThrowIfFalse(files.Count > 0, "{0}里面没有数据。", BattleAssetUtility.AssetPath);
        DefaultLogger.PlugIn.Success("Addressable@BattleAsset测试通过");
    }

    public static async Task TestAsync()
    {
        await BattleAssetLoader.InitASync();
        var count = BattleAssetLoader.GetAll<SkillAsset>().Count();
        DefaultLogger.PlugIn.Info("SkillAssets总共[{0}个]", count);
        Mini.ThrowIfFalse(count > 0, "SkillAssets总共[0个]");
        DefaultLogger.PlugIn.Success("BattleAsset测试通过");
    }
}
