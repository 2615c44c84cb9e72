namespace KXFrameWork.Interface.IOC;

public interface IKnowPlayStatus : ISolo
{
    bool Playing { get; }
}
