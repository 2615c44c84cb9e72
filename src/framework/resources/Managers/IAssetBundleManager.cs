namespace Corvane.ResourceManager;

/// <summary>Bundles of one source, or several managers that answer as one.</summary>
public interface IAssetBundleManager : IAssetLoaderInner, IAssetManagerNeedWarmup
{
    /// <summary>For log lines.</summary>
    string ABMName { get; }

    /// <summary>Null when there is none below it.</summary>
    IEnumerable<IAssetBundleManager>? Children { get; }

    /// <summary>Whether the manager's index hasn't been read yet.</summary>
    bool IsCold();
    void LoadIndex();
    bool ContainsPathKey(string pathKey);

    /// <summary>The key of the asset that is given out for this one; null when it is switched off. Any thread may ask.</summary>
    string? Resolve(string pathKey);

    /// <summary>The bundle that holds exactly this key, opened with those it needs. Any thread may ask.</summary>
    Bundle? BundleOf(string pathKey);

    /// <summary>Where the file of a bundle is. It can't be changed once the index is read.</summary>
    Func<string, string> GetABFilePathDelegate { get; set; }

    /// <summary>Forgets the templates, and closes the bundles that these keys don't need.</summary>
    void UnloadAllExcept(string[] paths);
    void DumpAllLoadedABs();
    void Dispose(string reason);
    bool Disposed { get; }
}
