namespace KXFrameWork.Interface.IOC;

public interface IHasAppVersionKey
{
    /// <summary>Names what is published, in the program's serial text and its version label.</summary>
    string? AppVersionKey { get; }
}
