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
