using System.Collections;

namespace Corvane.ResourceManager.Impl;

/// <summary>A service that loads assets from catalogs instead of bundles. The program may bind one.</summary>
public interface ITarvelCtrl
{
    EngineObject? LoadAsset(Type type, string pathKey);

    /// <summary>In small steps.</summary>
    IEnumerator LoadCatalog(string filePath);
    void LoadCatalogSync(string filePath);

    /// <param name="success">False when it was tried in vain.</param>
    bool CatalogLoaded(string filePath, out bool success);
}
