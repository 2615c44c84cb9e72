namespace KXFrameWork.Scut;

public interface IRecvHeadDecoder
{
    void Parse(BinaryReader reader, out RecvPackageHead head);
}
