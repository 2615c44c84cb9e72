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
