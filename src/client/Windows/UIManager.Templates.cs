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
}
