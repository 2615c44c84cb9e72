using MLib.Files;

namespace Ruvo2.Middleware;

/// <summary>Angles and sectors, colours, and a plain web request.</summary>
public abstract class Tools : ToolsShared
{
    /// <summary>Where a vector points, in degrees from up towards the right: 0 up to 360.</summary>
    public static float Angle(Vector2 v)
    {
        var angle = Degrees(MathF.Atan2(v.x, v.y));
        return v.x < 0 ? angle + 360 : angle;
    }

    /// <summary>Whether a point lies in a circle that is seen tilted, as on the ground before a camera.</summary>
    /// <param name="position">The point.</param>
    /// <param name="basePoint">The middle of the circle.</param>
    /// <param name="rotation">Its x is the tilt in degrees.</param>
    /// <param name="longArm">The radius.</param>
    public static bool InEclipse(Vector3 position, Vector3 basePoint, Vector3 rotation, float longArm)
    {
        var across = (position.x - basePoint.x) / longArm;
        var up = (position.y - basePoint.y) / (longArm * MathF.Cos(rotation.x * MathF.PI / 180));
        return across * across + up * up <= 1;
    }

    /// <summary>Whether a vector points into a sector around <paramref name="start"/> + <paramref name="rotation"/>, all in degrees.</summary>
    public static bool InRange(Vector2 v, float start, float rotation, float spread)
    {
        var angle = Degrees(MathF.Atan2(v.y, v.x));
        var low = (start + rotation - spread / 2) % 360;
        var high = (start + rotation + spread / 2) % 360;
        if (high < low)
            high += 360;
        return (low <= angle && angle <= high) || (low <= angle + 360 && angle + 360 <= high);
    }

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

    /// <summary>"FF0000", or with its opacity "FF000080".</summary>
    public static Color GetColor(string hex)
    {
        return new(Channel(0), Channel(2), Channel(4), hex.Length > 6 ? Channel(6) : 1);

        float Channel(int at) => Convert.ToInt32(hex.Substring(at, 2), 16) / 255f;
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

    private static float Degrees(float radians) => radians * 180 / MathF.PI;
}
