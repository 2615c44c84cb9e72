namespace Corvane.ResourceManager;

/// <summary>What the update server says the newest version is.</summary>
public interface IGameVersionInfo
{
    string? version { get; }

    /// <summary>With the number of the patches, "1.2.7".</summary>
    string DetailVersion { get; }

    /// <summary>Takes only bundles of the record's own kind; any other leaves it without one.</summary>
    IPatchBundle? patches { get; set; }
}
