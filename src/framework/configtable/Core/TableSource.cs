using System.Security.Cryptography;

namespace KXFrameWork.ConfigTable.Inner;

/// <summary>Where a load reads its rows: bytes or a stream.</summary>
internal sealed record TableSource(byte[]? Data, Stream? Stream, bool IsListVer)
{
    /// <summary>What has changed since the tables were shipped.</summary>
    public Stream? PatchStream { get; init; }

    /// <inheritdoc cref="ICTDataLoader.LoadConfigTableDataAsStreamListVer" path="/param[@name='md5Hasher']"/>
    public IncrementalHash? Md5Hasher { get; init; }

    public long FileLen { get; init; }
    public long PatchFileLen { get; init; }

    public bool IsEmpty => Data is null && Stream is null;
}
