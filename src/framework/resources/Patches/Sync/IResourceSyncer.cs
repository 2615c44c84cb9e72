using System.Collections;

namespace Corvane.ResourceManager;

/// <summary>Brings the patches of one version to this machine, once, while a screen asks how far it is.</summary>
public interface IResourceSyncer
{
    /// <summary>Always -1.</summary>
    int NetErrorSeq { get; }

    /// <summary>Whether the syncer was asked to work; it stays true.</summary>
    bool IsWorking { get; }

    /// <summary>The newest version is there.</summary>
    bool Completed { get; }

    /// <summary>Whether the work is done with, however it went.</summary>
    bool IsDead { get; }

    bool IsDownloading { get; }

    /// <summary>0 to 1.</summary>
    float Progress { get; }

    /// <summary>What it is doing, for the player.</summary>
    string Message { get; }

    /// <summary>Milliseconds spent on downloads.</summary>
    int Elapsed { get; }

    /// <summary>Bytes a second since the downloads began.</summary>
    double Speed { get; }

    /// <summary>Bytes a second of late; -1 while nothing comes.</summary>
    double CurrentSpeed { get; }

    long TotalDownloadedSize { get; }
    float TotalSizeKB { get; }
    int TotalFileCount { get; }
    float CurrentFileSizeKB { get; }
    long CurrentFileDownloadedSize { get; }
    string? CurrentFile { get; }

    /// <summary>First: a routine that gets ready for a version, and may put another list of patches into it to test itself.</summary>
    IEnumerator SmartModifyGameVersionInfo(IResourceSynerContext context, IGameVersionInfo version, Action onCompleted);

    /// <summary>Then: the callback runs when the game can go on, with the newest version of which everything is there.</summary>
    void DoWork(IResourceSynerContext context, IGameVersionInfo version, Action callback);

    /// <summary>A routine without questions, for tools. It fails when a file can't be had.</summary>
    IEnumerator DoWorkDevOnly(IGameVersionInfo version);

    /// <summary>Each frame while files are coming.</summary>
    void Update();

    /// <summary>What the patches for this machine are marked with; null when there are none for it.</summary>
    string? GetPatchPlatform();
}
