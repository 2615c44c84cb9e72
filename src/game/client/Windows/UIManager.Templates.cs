namespace QinglanValley;

/// <summary>Where windows, and everything in the client framework, get what they are made of.</summary>
public sealed partial class UIManager
{
    /// <summary>The key of the template of a window, or of a widget that is called like its class.</summary>
    public static string TemplateOf(string typeName) => $"{GetUIResourcePath(typeName)}.prefab";

    /// <summary>The key of a window's template, without its extension.</summary>
    public static string GetUIResourcePath(string typeName) => ConStr.UIPath + typeName;

    /// <summary>A copy of a template, at its own place below <paramref name="parent"/>.</summary>
    public static SceneObject? CreatePrefabInstance(string key, Transform? parent) => World.Current.Assets.Get<SceneObject>(key)?.Instantiate(parent);

    /// <inheritdoc cref="CreatePrefabInstance"/>
    public static T? CreatePrefabInstance<T>(string key, Transform? parent) where T : Component => World.Current.Assets.Get<T>(key)?.Instantiate(parent);
}
