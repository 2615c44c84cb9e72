namespace Corvane.ResourceManager.Impl;

/// <summary>What somebody wants with a key.</summary>
public enum AssetRequest
{
    /// <summary>Only to know something of it.</summary>
    Ask,

    /// <summary>The asset itself.</summary>
    Load,

    /// <summary>Everything that lies in its bundle.</summary>
    LoadBundle,
}
