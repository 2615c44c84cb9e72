namespace KXFrameWork.Interface.IOC;

/// <summary>The program's own log configuration.</summary>
public interface IKnowXmlLogFilePath : ISolo
{
    string FilePath { get; }

    /// <summary>Whoever reads or writes the file holds this lock.</summary>
    object FileSyncObj { get; }
}
