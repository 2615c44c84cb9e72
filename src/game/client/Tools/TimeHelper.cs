using System.Globalization;

namespace K7Engine;

/// <summary>Times as the game's servers tell them.</summary>
public static class TimeHelper
{
    public const string DateTimeFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>The servers' clocks, 8 hours ahead of universal time.</summary>
    public static DateTime Now => DateTime.UtcNow.AddHours(8);

    public static int GetSecondsSince1970() => unchecked((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());

    public static DateTime ConvertStringToTime(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
