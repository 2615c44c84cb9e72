using System.Globalization;
using KXFrameWork.Scut.Inner;

namespace KXFrameWork.Scut;

/// <summary>One reply, opened. Actions read from it what they expect; where it ends too early they get nothing, and no exception.</summary>
public sealed class NetReader : IDisposable
{
    private const int NoHead = (int)ErrorCode.Server_GeneralError;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("GSOCK");

    private readonly RecvPackageHead _head;
    private readonly Opened body;
    private BinaryReader? BinReader;

    /// <param name="data">A frame without its length. The reader takes it over, also when it fails.</param>
    public NetReader(ref BufferFromPool data, TDES? crypter)
    {
        NetLen = data.Size + sizeof(int);
        var old = NetWriterConfig.ForceOldProtocol;
        var stream = NetPacker.DecrypeDezipWithoutLengthToStream(
            old, crypter, ref data, crypter is null ? null : crypter.CreateDecryptFirstStreamAndReturnThis,
            out var encrypted, out var zipped, out _, out var zipMS, out var cryptMS, runInOldClient: old);
        (Encryped, Zipped, ZipMS, CryptMS) = (encrypted, zipped, zipMS, cryptMS);
        BinReader = new(body = new(stream));
        try
        {
            DefaultRecvHeadDecoder.Instance.Parse(BinReader, out _head);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public bool Zipped { get; }
    public bool Encryped { get; }
    public int ZipMS { get; }
    public int CryptMS { get; }

    /// <summary>Bytes on the wire.</summary>
    public int NetLen { get; }

    /// <summary>Bytes that were read so far, unzipped.</summary>
    public int DataLen => (int)body.Position;

    public DateTime RecvTimeUTC { get; } = DateTime.UtcNow;

    public bool Success => _head is { NotNull: true, ErrorCode: 0 };
    public int StatusCode => _head.NotNull ? _head.ErrorCode : NoHead;
    public string Description => _head.Description ?? "";
    public int ActionId => _head.ActionId;
    public int ClientMsgId => _head.MsgId;
    public string StrTime => _head.StrTime ?? "";
    public double ServerProcessMS => double.TryParse(StrTime, CultureInfo.InvariantCulture, out var ms) ? ms : 0;

    /// <summary>For log lines: small or large, black or white.</summary>
    public string ZipEncyptStatus => (Zipped ? "小" : "大") + (Encryped ? "黑" : "白");

    public string readString() => TryReadString(out var str) ? str : "";

    public bool TryReadString(out string str) => Try(static reader => reader.ReadStringG(), out str!);

    public int getInt()
    {
        TryGetInt(out var number, logError: true);
        return number;
    }

    public bool TryGetInt(out int ret, bool logError)
    {
        if (Try(static reader => reader.ReadInt32(), out ret))
            return true;
        if (logError)
            _Logger.Error("长度越界 getInt{0}", ActionId);
        return false;
    }

    /// <summary>In local time.</summary>
    public DateTime getDateTime()
    {
        if (Try(static reader => DateTimeOffset.FromUnixTimeSeconds(reader.ReadInt64()).LocalDateTime, out var time))
            return time;
        _Logger.Error("长度越界 getDateTime{0}", ActionId);
        return DateTime.MinValue;
    }

    /// <summary>An object, behind its length.</summary>
    public Stream ReadEndAsStream()
    {
        BinReader!.ReadInt32();
        return BinReader.BaseStream;
    }

    /// <inheritdoc cref="ReadEndAsStream"/>
    public Stream? TryReadEndAsStream() => Try(static reader => reader.ReadInt32(), out _) ? BinReader!.BaseStream : null;

    /// <summary>The rest belongs to the caller.</summary>
    public BinaryReader TakeOutSubStream()
    {
        BinReader!.ReadInt32();
        var rest = BinReader;
        BinReader = null;
        return rest;
    }

    /// <inheritdoc cref="TakeOutSubStream"/>
    public BinaryReader? TryTakeOutSubStream()
    {
        if (!Try(static reader => reader.ReadInt32(), out _))
            return null;
        var rest = BinReader;
        BinReader = null;
        return rest;
    }

    public void Dispose()
    {
        BinReader?.Dispose();
        BinReader = null;
    }

    /// <summary>Counts.</summary>
    private sealed class Opened(Stream input) : KXInputStream
    {
        protected override int ReadInner(Span<byte> buffer) => input.Read(buffer);
        protected override void DisposeInner() => input.Dispose();
    }

    private bool Try<T>(Func<BinaryReader, T> read, out T? value)
    {
        value = default;
        if (BinReader is null)
            return false;
        try
        {
            value = read(BinReader);
            return true;
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // Whatever the server sent instead.
            return false;
        }
    }
}

/// <summary>With which each reply begins.</summary>
/// <param name="NotNull">There was one.</param>
/// <param name="MsgId">That of the request.</param>
/// <param name="StrTime">The milliseconds that the server took.</param>
public readonly record struct RecvPackageHead(bool NotNull, int ActionId, int MsgId, int ErrorCode, string Description, string StrTime);

public interface IRecvHeadDecoder
{
    void Parse(BinaryReader reader, out RecvPackageHead head);
}

public sealed class DefaultRecvHeadDecoder : KXSingleton<DefaultRecvHeadDecoder>, IRecvHeadDecoder
{
    public void Parse(BinaryReader reader, out RecvPackageHead head)
    {
        // Its length, which the frame has told already.
        reader.ReadInt32();
        var (error, message, description) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadStringG());
        head = new(true, reader.ReadInt32(), message, error, description, reader.ReadStringG());
    }
}
