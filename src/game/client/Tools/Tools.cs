using MLib.Files;

namespace Ruvo2.Middleware;

/// <summary>The shared tools for angles, shapes and colours, and those that need a running game.</summary>
public abstract class Tools : MLib.Tools
{
    /// <summary>Gets a text from the web, and calls one of both.</summary>
    public static async Task HttpGet(string address, IReadOnlyDictionary<string, string> table, Action<string> succeeded, Action<string>? failed = null)
    {
        var query = string.Join('&', table.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"));
        string text;
        try
        {
            text = await KXRestful.GetAsync($"{address}?{(query.Length > 0 ? query : $"p={GetRandomInt(0, 999_999)}")}", forceJson: false);
        }
        catch (Exception e)
        {
            failed?.Invoke(e.Message);
            return;
        }
        succeeded(text);
    }

    /// <summary>Saves what the player sees as a PNG, and tells whether that worked and where it is.</summary>
    public static async Task CaptureScreenshot(string path, Action<bool, string>? callback = null)
    {
        // An old picture isn't this one.
        path.SafeDeleteFile();
        var world = World.Current;
        world.Screen.Capture(path);
        var patience = world.Time.Now + 1;
        await Frame.Until(() => File.Exists(path) || world.Time.Now > patience);
        var saved = File.Exists(path);
        callback?.Invoke(saved, saved ? path : "截屏出错！");
    }

    public static void SetLayer(Transform transform, string layer)
    {
        transform.Owner.Layer = layer;
        foreach (var child in transform.Children)
        {
            if (child.Owner.Active)
                SetLayer(child, layer);
        }
    }
}

/// <summary>Takes a coloured text apart into characters that keep their colour.</summary>
public sealed class EngineRichTextTool
{
    private const string End = "</color>";

    private static readonly string[] tags = ["<color=red>", "<color=yellow>", "<color=orange>"];

    private readonly List<(char Char, string Tag)> chars = [];

    public EngineRichTextTool(string text)
    {
        var tag = "";
        for (var i = 0; i < text.Length; i++)
        {
            // What follows a tag is a character, even if it begins another tag.
            if (Array.Find([.. tags, End], known => text.AsSpan(i).StartsWith(known)) is { } found)
            {
                tag = found == End ? "" : found;
                i += found.Length;
                if (i == text.Length)
                    break;
            }
            chars.Add((text[i], tag));
        }
    }

    public int GetLength() => chars.Count;

    public string GetChar(int index)
    {
        var (character, tag) = chars[index];
        return tag.Length == 0 ? $"{character}" : $"{tag}{character}{End}";
    }
}

/// <summary>Invents names: a family's and a given one.</summary>
public sealed class RandomNameTool
{
    private readonly Random r = new();
    private readonly string[] first, lastMale, lastFemale;

    public RandomNameTool()
    {
        var lines = World.Current.Assets.Get<TextAsset>(ConStr.NamesPath)?.Text.Split('\n') ?? [];
        (first, lastMale, lastFemale) = (Parts(0), Parts(1), Parts(2));

        string[] Parts(int line) => line < lines.Length ? lines[line].Trim().Split(',') : [""];
    }

    public string NextMale() => r.GetItems(first, 1)[0] + r.GetItems(lastMale, 1)[0];
    public string NextFemale() => r.GetItems(first, 1)[0] + r.GetItems(lastFemale, 1)[0];
    public string Next() => r.Next(2) == 0 ? NextMale() : NextFemale();
}

public static class ToolsExtensions
{
    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);
}
