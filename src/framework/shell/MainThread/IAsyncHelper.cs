using System.Collections;

namespace KXFrameWork.Interface.IOC;

/// <summary>What the engine loads or runs over several frames, as tasks. To be called on the main thread.</summary>
public interface IAsyncHelper : ISolo
{
    /// <summary>Null for a file that is no bundle.</summary>
    Task<Bundle?> LoadAssetBundleAsync(string path);

    /// <param name="path">With or without the scenes' extension.</param>
    /// <param name="add">Joins the open scenes instead of taking their place.</param>
    Task LoadSceneAsync(string path, bool add);

    Task<object?> LoadAssetAsync(Bundle bundle, string name, Type type);
    Task<object[]> LoadAllAssetAsync(Bundle bundle, Type type);

    /// <summary>All sprites of a picture.</summary>
    Task<Sprite[]> LoadAssetSubAstSpriteAsync(Bundle bundle, string name);

    Task FromCoroutine(IEnumerator routine);
}
