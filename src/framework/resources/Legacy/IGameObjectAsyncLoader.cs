namespace Corvane.ResourceManager.ToBeRemoved;

/// <summary>Assets by the names of their bundles, for old code.</summary>
public interface IGameObjectAsyncLoader
{
    void RemoveAllCachedResources();

    /// <summary>From what is built in.</summary>
    SceneObject? PreloadGameObjFromResource(string path);
    Sprite? PreloadSpriteFromResource(string path);

    void UnloadAllAssetBundles(bool unloadAllLoadedObjects);
    void UnloadAssetBundle(string abName, bool unloadAllLoadedObjects);
    SceneObject? LoadGameObjectFromAB(string abName, string objName);
    Asset? LoadMaterialFromAB(string abName, string matName);
    Sprite? LoadSpriteFromAB(string abName, string sptName);
    AudioClip? LoadAudioClipFromAB(string abName, string audioName);

    /// <param name="checkObj">Goes to the callback.</param>
    /// <param name="callback">Gets null when there is no such template.</param>
    void LoadGameObjectFromABAsync(string abName, string objName, object? checkObj, Action<SceneObject?, object?> callback);
}
