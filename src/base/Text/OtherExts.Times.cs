/*
 * Turns time spans and dates into short texts in the current culture. Both span formats pass their
 * parts, largest first, to a local Append that decides whether a part is written.
 */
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
        // Seconds and milliseconds make one number: 5 s and 250 ms are 5250 / 1000.0, so 5.250.
        // Without includeMS the milliseconds are dropped, and 400 ms alone end as "0秒".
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
        // The parts of a negative span are negative too, so the sign is written once and the rest
        // works on the positive span.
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
            // Once something is written, zero parts must follow to keep their places: one hour
            // gives "01:00:00", 90 seconds give "01:30".
            if (part > 0 || text.Length > 0)
                text.AppendFormat(CultureInfo.CurrentCulture, format, part);
        }
    }

    /// <summary>
    /// The culture supplies the calendar and the character written for ':'.
    /// </summary>
    public static string DTToStringShort(this DateTime dt) => dt.ToString("yyyy-MMdd HH:mm:ss", CultureInfo.CurrentCulture);
}
