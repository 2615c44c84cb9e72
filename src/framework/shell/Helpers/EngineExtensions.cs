namespace KXFrameWork.Common;

/// <summary>Lists and dictionaries among the player's preferences, as JSON.</summary>
public static class EngineExtensions
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Preferences");

    public static void SaveToPlayerPrefs<T>(this List<T> list, string key) => Save(list, key);
    public static void SaveToPlayerPrefs<K, V>(this Dictionary<K, V> dictionary, string key) where K : notnull => Save(dictionary, key);

    /// <summary>Empty when there is none. A text that makes no sense is kept under another key, and the list begins anew.</summary>
    public static List<T> FromPlayerPrefsToList<T>(string key) => Load<List<T>>(key);

    /// <inheritdoc cref="FromPlayerPrefsToList"/>
    public static Dictionary<K, V> FromPlayerPrefsToDic<K, V>(string key) where K : notnull => Load<Dictionary<K, V>>(key);

    public static T GetOrAddComponent<T>(this SceneObject thing) where T : Engine.Component, new() => thing.GetOrAdd<T>();

    private static void Save(object collection, string key)
    {
        var preferences = World.Current.Preferences;
        preferences.Set(key, KXJsonFacade.ToJson(collection));
        preferences.Save();
    }

    private static T Load<T>(string key) where T : class, new()
    {
        var preferences = World.Current.Preferences;
        var text = preferences.GetText(key);
        if (text == "")
            return new();
        try
        {
            return KXJsonFacade.FromJson<T>(text) ?? new();
        }
        catch (Exception e)
        {
            preferences.Set(key + ".broken", text);
            logger.Error(e, "[{0}]无法读取，重新开始，原文保存在[{0}.broken]", key);
            return new();
        }
    }
}
