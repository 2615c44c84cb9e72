using System.Collections;

namespace Corvane.ResourceManager.Impl;

/// <summary>The <see cref="ITarvelCtrl"/> of the program.</summary>
public static class TarvelCtrl
{
    private static ITarvelCtrl Bound => Solo<ITarvelCtrl>.One ?? throw new AppCodeBugException("应用程序编写错误，没有注册ITarvelCtrl");

    public static EngineObject? LoadAssets(Type type, string pathKey) => Bound.LoadAsset(type, pathKey);
    public static bool CheckCatalogLoaded(string filePath, out bool success) => Bound.CatalogLoaded(filePath, out success);
    public static IEnumerator LoadCatalog(string filePath) => Bound.LoadCatalog(filePath);
    public static void LoadCatalogSync(string filePath) => Bound.LoadCatalogSync(filePath);
}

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

public static class KXAddressableUtils
{
    /// <summary>The assets of mods that a catalog lists, without parts of assets.</summary>
    public static List<string> LoadKeys(string catalog) =>
        [.. KXJsonFacade.FromJson<AddressableCatalogFake>(catalog)?.m_Keys?.Where(static key => key.StartsWithG(ModPathHelper.AllModAssetKeyRoot) && !key.EndsWith(']')) ?? []];

    /// <summary>What is of interest in a catalog.</summary>
    public sealed class AddressableCatalogFake
    {
        public List<string>? m_Keys { get; set; }
    }
}
