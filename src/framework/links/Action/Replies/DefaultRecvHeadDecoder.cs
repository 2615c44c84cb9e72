namespace KXFrameWork.Scut;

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
