namespace KXFrameWork.Interface.IOC;

public interface IKnowPlayStatusInEditor : ISolo
{
    bool Playing { get; }
}
