/*
 * Holds the sums that SaveMD5Cache writes for the next start, with the age and use count by which
 * LoadMD5Cache refuses them.
 */
using KXProtoBuf;

namespace Corvane.ResourceManager;

public static partial class HotPatch
{
    [ProtoContract]
    public sealed class MD5CacheInfo
    {
        /// <summary>How many starts it has served.</summary>
        [ProtoMember(1)] public int Count { get; set; }

        /// <summary>By the files' paths.</summary>
        [ProtoMember(2)] public Dictionary<string, MD5Info>? Cache { get; set; }

        /// <summary>UTC ticks.</summary>
        [ProtoMember(3)] public long Birtyday { get; set; }

        public bool Expired => Hours > HotPatchMD5LocalCacheConfig.MaxHours;
        /// <summary>
        /// Tested before LoadMD5Cache raises Count: with a limit of 100, a saved 100 still loads,
        /// becomes 101 and is refused next time.
        /// </summary>
        public bool OverUsed => Count > HotPatchMD5LocalCacheConfig.MaxUseCount;
        /// <summary>
        /// Counted from the cache's creation; saving it again doesn't renew it.
        /// </summary>
        private double Hours => new TimeSpan(DateTime.UtcNow.Ticks - Birtyday).TotalHours;

        public override string ToString() => "使用[{0}/{1}次] 寿命[{2:0.0}/{3:0.0}小时] 文件数[{4}]".f(
            Count, HotPatchMD5LocalCacheConfig.MaxUseCount, Hours, HotPatchMD5LocalCacheConfig.MaxHours, Cache?.Count ?? 0);
    }
}
