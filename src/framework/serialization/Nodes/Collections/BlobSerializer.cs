namespace KXProtoBuf;

/// <summary>Bytes travel as they are.</summary>
public sealed class BlobSerializer(bool overwriteList) : IProtoSerializer
{
    public Type ExpectedType => typeof(byte[]);
    public bool RequiresOldValue => !overwriteList;
    public bool ReturnsValue => true;

    public void Write(object value, ProtoWriter writer)
    {
        var data = (byte[])value;
        if (!BlobFromPoolRegister.TryGetSize(data, out var info))
        {
            ProtoWriter.WriteBytes(data, writer);
            return;
        }
        ProtoWriter.WriteBytes(info.Buffer.Data!, info.Buffer.Index, info.Buffer.Size, writer);
        info.OnWrote?.Invoke(info.Buffer, info.State);
    }

    public object? Read(object? value, ProtoReader reader) =>
        ProtoReader.AppendBytes(overwriteList ? null : (byte[]?)value, reader);
}
