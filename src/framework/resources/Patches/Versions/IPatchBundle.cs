namespace Corvane.ResourceManager;

/// <summary>All files that differ from what the game was shipped with.</summary>
public interface IPatchBundle
{
    int version { get; }

    /// <summary>"silent" downloads without asking.</summary>
    string? kickofftype { get; }

    /// <summary>What players are told about the update.</summary>
    string? content { get; }

    IPatchFile[]? Files { get; }
    void ClearFiles();
}
