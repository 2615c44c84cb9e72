namespace KXFrameWork.Interface.IOC;

public interface IMemoryGC : ISolo
{
    /// <summary>Collects garbage, if the program allows it, and gives the bytes in use afterwards.</summary>
    long ClearMemGCOnly(string reason);
}
