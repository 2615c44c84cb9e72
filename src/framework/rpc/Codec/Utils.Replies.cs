using System.Text;

namespace KXFrameWork.Rpc.Impl;

// A packed reply: error code, text, length of the result, length of the extras, result, extras.
public static partial class Utils
{
    /// <summary>Stands for no text.</summary>
    private const string NoText = "NEWVERSION";

    /// <summary>Returns the buffers to their pool.</summary>
    /// <param name="method">Handed back, for logs.</param>
    public static (byte[] Reply, string? Method) PackServerReturnBytes(
        BufferFromPool ret, BufferFromPool extras, ErrorCode ec, string? ed, string? method)
    {
        try
        {
            using var stream = new KXPooledMemStream();
            stream.WriteInt((int)ec);
            stream.WriteText(ed ?? NoText, Encoding.UTF8);
            stream.WriteInt(ret.Size);
            stream.WriteInt(extras.Size);
            ret.WriteToStream(stream);
            extras.WriteToStream(stream);
            return (stream.ToArray(), method);
        }
        finally
        {
            ret.Return();
            extras.Return();
        }
    }

    /// <summary>Calls one of the two, once. Bytes that are no reply are an exception instead.</summary>
    public static void ProcessServerReturnBytes(
        ReadOnlyMemory<byte> ret, ClientAdapter.RpcSimpleErrorCallback errorCallback, ClientAdapter.RpcSimpleCallback callBack)
    {
        var reader = new PackedReader(ret.Span);
        var code = (ErrorCode)reader.ReadInt();
        var text = reader.ReadText(usual: NoText);
        // Servers have shorter forms, too: an error that ends here, and a result without extras.
        if (code == ErrorCode.Success && text != NoText)
        {
            callBack(ret[reader.Position..], default);
            return;
        }
        ReadOnlyMemory<byte> result = default, extras = default;
        if (code == ErrorCode.Success || reader.Left > 0)
        {
            var (resultLength, extrasLength) = (reader.ReadInt(), reader.ReadInt());
            var bodies = ret[reader.Position..];
            result = bodies[..resultLength];
            extras = bodies.Slice(resultLength, extrasLength);
        }
        if (code == ErrorCode.Success)
            callBack(result, extras);
        else
            errorCallback(code, text == NoText ? null : text, extras, isAnswer: true);
    }
}
