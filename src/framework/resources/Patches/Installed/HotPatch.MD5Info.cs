using KXProtoBuf;

namespace Corvane.ResourceManager;

public static partial class HotPatch
{
    /// <summary>The sum of a file as it was when it had this length and time.</summary>
    [ProtoContract]
    public sealed class MD5Info
    {
        /// <summary>UTC ticks.</summary>
        [ProtoMember(1)] public long LastModified { get; set; }

        [ProtoMember(2)] public long Length { get; set; }
        [ProtoMember(3)] public string? MD5 { get; set; }

        /// <param name="md5">If it is known. A missing file has none.</param>
        public static MD5Info Of(string path, string? md5 = null) => new FileInfo(path) is { Exists: true } file
            ? new() { LastModified = file.LastWriteTimeUtc.Ticks, Length = file.Length, MD5 = md5 ?? MD5Utils.GetMD5WithFilePath(path) }
            : new();

        public bool IsOf(string path) =>
            new FileInfo(path) is { Exists: true } file && file.LastWriteTimeUtc.Ticks == LastModified && file.Length == Length;
    }
}
