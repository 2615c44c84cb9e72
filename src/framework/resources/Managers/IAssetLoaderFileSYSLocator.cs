namespace Corvane.ResourceManager.Impl;

/// <summary>Assets where they are authored, for an editor that would rather not pack them first. The program may bind one.</summary>
public interface IAssetLoaderFileSYSLocator
{
    /// <summary>The game's own.</summary>
    IAssetBundleManager InnerLoader { get; }

    /// <summary>Makes the manager of one mod.</summary>
    /// <param name="validCheck">Whether a key is one of the mod's.</param>
    /// <param name="getAllAssets">Lists its keys.</param>
    IAssetBundleManager Create(string modName, Func<string, bool> validCheck, Func<IEnumerable<string>> getAllAssets);

    void DisposeInnerLoader(string reason);
}
