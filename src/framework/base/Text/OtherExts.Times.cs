using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace MLib;

public static partial class OtherExts
{
    /// <summary>The parts that aren't zero, as in 1天05分; "0秒" when there is none.</summary>
    public static string FormatTimeSpanShort(this TimeSpan ts, bool includeMS = true)
    {
        var text = new StringBuilder();
        Append("{0}天", ts.Days);
        Append("{0:00}小时", ts.Hours);
        Append("{0:00}分", ts.Minutes);
        if (includeMS)
            Append("{0:0.000}秒", (ts.Seconds * 1000 + ts.Milliseconds) / 1000.0);
        else
            Append("{0}秒", ts.Seconds);
        return text.Length == 0 ? "0秒" : text.ToString();

        void Append(string format, double part)
        {
            if (part > 0)
                text.AppendFormat(CultureInfo.CurrentCulture, format, part);
        }
    }

    /// <summary>As a clock shows it, beginning with the first part that isn't zero: 1-02:00:00.000.</summary>
    public static string FormatTimeSpanFixed(this TimeSpan ts, bool includeMS)
    {
        var text = new StringBuilder();
        if (ts < TimeSpan.Zero)
        {
            text.Append('-');
            ts = ts.Negate();
        }
        if (ts.Days > 0)
            text.Append(CultureInfo.CurrentCulture, $"{ts.Days}-");
        Append("{0:00}:", ts.Hours);
        Append("{0:00}:", ts.Minutes);
        if (includeMS)
            Append("{0:00.000}", (ts.Seconds * 1000 + ts.Milliseconds) / 1000.0);
        else
            Append("{0:00}", ts.Seconds);
        return text.ToString();

        void Append(string format, double part)
        {
            if (part > 0 || text.Length > 0)
                text.AppendFormat(CultureInfo.CurrentCulture, format, part);
        }
    }

    /// <summary>As a clock in seven characters, or more from an hour on, so that lines stand below each other.</summary>
    public static string FormatTimeSpanFixedLen(this TimeSpan ts) =>
        ts.TotalHours >= 1 ? $"{(int)ts.TotalHours}:{ts.Minutes:00}:{ts.Seconds:00}"
        : ts.Minutes >= 1 ? $"  {ts.Minutes,2}:{ts.Seconds:00}"
        : ts.Seconds >= 1 ? $"     {ts.Seconds,2}"
        : "       ";

    public static int TotalMS(this TimeSpan ts) => (int)ts.TotalMilliseconds;
    public static int ElapsedMS(this Stopwatch sw) => sw.Elapsed.TotalMS();
    public static void RestartG(this Stopwatch sw) => sw.Restart();

    public static string DTToStringFull(this DateTime dt) => dt.ToString("yyyy-MMdd HH:mm:ss.fff", CultureInfo.CurrentCulture);
    public static string DTToStringShort(this DateTime dt) => dt.ToString("yyyy-MMdd HH:mm:ss", CultureInfo.CurrentCulture);

    /// <summary>A universal time as clocks in Beijing show it; "NULL" when it was never set.</summary>
    public static string ToBJString(this DateTime dt, string format = "yyyy-MMdd HH:mm:ss.fff")
    {
        if (dt.Ticks == 0)
            return "NULL";
        Mini.ThrowIfFalse(dt.Kind == DateTimeKind.Utc, "ToBJString只支持UTC");
        return dt.AddHours(8).ToString(format, CultureInfo.CurrentCulture);
    }

    /// <summary>How long ago that was.</summary>
    public static string ToLife(this DateTime dt, bool includeMS = true) =>
        (DateTime.UtcNow - dt.ToUniversalTime()).FormatTimeSpanShort(includeMS);

    /// <inheritdoc cref="ToLife"/>
    public static string Age(this DateTime dt, bool includeMS = true) => dt.ToLife(includeMS);
}
