namespace QinglanValley;

/// <summary>Where windows, and everything in the client framework, get what they are made of.</summary>
public sealed partial class UIManager
{
    /// <summary>The key of the template of a window, or of a widget that is called like its class.</summary>
    public static string TemplateOf(string typeName) => $"{GetUIResourcePath(typeName)}.prefab";

    /// <summary>The same without its extension.</summary>
    public static string GetUIResourcePath(string typeName) => ConStr.UIPath + typeName;

    /// <summary>A picture, a sound or a template; null when there is none with this key.</summary>
    public static T? LoadAsset<T>(string key) where T : class => World.Current.Assets.Get<T>(key);

    /// <summary>A copy of a template, at its own place below <paramref name="parent"/>.</summary>
    public static SceneObject? CreatePrefabInstance(string key, Transform? parent) => LoadAsset<SceneObject>(key)?.Instantiate(parent);

    /// <inheritdoc cref="CreatePrefabInstance"/>
    public static T? CreatePrefabInstance<T>(string key, Transform? parent) where T : Component => LoadAsset<T>(key)?.Instantiate(parent);

    /// <summary>
    /// Reads a window's template on other threads with all its pictures, so that its first opening doesn't hold up a frame. For windows
    /// that a scene will open, while the loading screen is up.
    /// </summary>
    public Task Prepare<T>() where T : UIWindow => World.Assets.GetAsync<SceneObject>(TemplateOf(typeof(T).Name)).AsTask();
}
