using MLib.Files;

namespace Corvane.ResourceManager;

public sealed partial class FileSysAssetFinderEditor
{
    /// <summary>When the kept list of assets was made, and of which folders.</summary>
    public sealed class AssetIndexInfo
    {
        private static readonly TimeSpan lasts = TimeSpan.FromHours(3);

        public static string InfoFilePath { get; } = KXEngineEnv.DebugPath.Sub("FileSysIndexInfo.json");
        public static string IndexFilePath { get; } = KXEngineEnv.DebugPath.Sub("FileSysIndex.json");

        /// <summary>In universal time.</summary>
        public long CreatedTicks { get; set; }

        public List<string>? InnerPrefabSearchPaths { get; set; }
        public List<string>? InnerABPaths { get; set; }

        private static AssetIndexInfo Now => new()
        {
            CreatedTicks = DateTime.UtcNow.Ticks,
            InnerPrefabSearchPaths = ModFacade4App.InnerPrefabSearchPaths?.ToList(),
            InnerABPaths = ModFacade4App.InnerAbFolderDict?.Values.ToList(),
        };

        /// <summary>Other folders are searched now.</summary>
        public bool Changed()
        {
            var now = Now;
            return !Same(InnerPrefabSearchPaths, now.InnerPrefabSearchPaths) || !Same(InnerABPaths, now.InnerABPaths);
        }

        public static void ClearCacheFile()
        {
            IndexFilePath.Delete();
            InfoFilePath.Delete();
            KXUtils.Log("清理FileSys资源索引文件完成。");
        }

        /// <summary>Null when there are none that still hold.</summary>
        internal static List<string>? ReadKeys() =>
            Read<AssetIndexInfo>(InfoFilePath) is { } info && DateTime.UtcNow.Ticks - info.CreatedTicks <= lasts.Ticks && !info.Changed()
                ? Read<List<string>>(IndexFilePath)
                : null;

        internal static List<string> Keep(Func<List<string>> find)
        {
            // An old list mustn't pass for the new one while that is made.
            IndexFilePath.Delete();
            InfoFilePath.WriteAllText(KXJsonFacade.ToJson(Now));
            var keys = find();
            IndexFilePath.WriteAllText(KXJsonFacade.ToJson(keys));
            return keys;
        }

        /// <summary>What can't be read counts as missing.</summary>
        private static T? Read<T>(string file) where T : class =>
            Mini.DefaultOnException(null, () => file.TryReadAllText() is { } json ? KXJsonFacade.FromJson<T>(json) : null);

        private static bool Same(List<string>? a, List<string>? b) => (a ?? []).ToHashSet(StringComparer.Ordinal).SetEquals(b ?? []);
    }
}
