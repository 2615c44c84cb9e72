namespace KXFrameWork.Interface.IOC;

/// <summary>Whether developers may put files of their own in place of shipped ones.</summary>
public interface IKnowManualHotPatch
{
    bool Enabled { get; }
}
