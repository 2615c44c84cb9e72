using System.Text.Encodings.Web;
using System.Text.Json;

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

/// <summary>JSON of plain objects by their public fields and properties, without the framework's own JSON library.</summary>
public static class EngineJsonExts
{
    private static readonly JsonSerializerOptions plain = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonSerializerOptions indented = new(plain) { WriteIndented = true };

    public static string ToJsonU(this object thing, bool pretty = false) =>
        JsonSerializer.Serialize(thing, thing.GetType(), pretty ? indented : plain);

    public static T? FromJsonU<T>(this string text) => JsonSerializer.Deserialize<T>(text, plain);
}

public static class KXColorHelper
{
    private static readonly Color orange = fromRGBA(255, 164, 0, 255);

    /// <summary>A name, or RRGGBBAA. White and a line in the engine's console for a text that is too short.</summary>
    public static Color fromString(string text)
    {
        text = text.ToLowerInvariant();
        switch (text)
        {
            case "red": return Color.Red;
            case "blue": return Color.Blue;
            case "green": return Color.Green;
            case "yellow": return Color.Yellow;
            case "black": return Color.Black;
            case "white": return Color.White;
            case "magenta": return Color.Magenta;
            case "grey" or "gray": return Color.Gray;
            case "cyan": return Color.Cyan;
            case "orange": return orange;
        }
        if (text.Length < 8)
        {
            EngineConsole.Error("error color string:" + text);
            return Color.White;
        }
        return fromRGBA(Channel(0), Channel(2), Channel(4), Channel(6));

        float Channel(int at) => 16 * Digit(text[at]) + Digit(text[at + 1]);
    }

    /// <summary>Channels from 0 to 255.</summary>
    public static Color fromRGBA(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a / 255);

    /// <summary>Once around the colours: red at 0 and at 1.</summary>
    public static Color Rainbow(float progress)
    {
        var hue = Math.Clamp(progress, 0, 1) * 6;
        var part = (int)hue;
        var f = hue - part;
        return (part % 6) switch
        {
            0 => new(1, f, 0),
            1 => new(1 - f, 1, 0),
            2 => new(0, 1, f),
            3 => new(0, 1 - f, 1),
            4 => new(f, 0, 1),
            _ => new(1, 0, 1 - f),
        };
    }

    private static int Digit(char c) => char.ToUpperInvariant(c) is var upper && upper < 'A' ? upper - '0' : upper - 55;
}
