namespace KXFrameWork.Interface.IOC;

/// <summary>The program's folders and facts, read anew on every call.</summary>
public interface IKXApplication
{
    string ProjectRoot { get; }
    string TempFolder { get; }
    string DebugPath { get; }
    string XmlLogFolder { get; }

    /// <summary>The program's content, read only.</summary>
    string DataPath { get; }

    /// <summary>What outlives an update of the program.</summary>
    string PersistentDataPath { get; }

    string StreamingAssetsPath { get; }
    string ProductName { get; }
    string EngineVersion { get; }
    int Platform { get; }
    string PlatformShortName { get; }
    bool IsEditor { get; }
    bool Playing { get; }
    int TargetFrameRate { get; }

    /// <summary>Names the build in logs and reports.</summary>
    string AppPubSN { get; }

    /// <summary>The player's name, null until known.</summary>
    string? UserName { get; }

    /// <summary>How often the program has been started here.</summary>
    int AppRunCount { get; }
}
