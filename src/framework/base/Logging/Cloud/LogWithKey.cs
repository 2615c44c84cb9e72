namespace KXFrameWork.Common;

/// <summary>
/// A named value in a log line. A line can carry a block of them, which the cloud log keeps apart and all others write
/// as it stands: ☸→✄user✄li✄←☸. The name "msg" is the line itself.
/// </summary>
public sealed class LogWithKey(string k, string v)
{
    private const string Begin = "☸→";
    private const string End = "←☸";
    private const char Separator = '\u2704';
    private const string Message = "msg";
    private const int LongestKey = 15;

    public string Key { get; set; } = k;
    public string Value { get; set; } = v;

    /// <summary>The line's values, the text itself last; nothing for a blank line. A damaged block is part of the text.</summary>
    public static List<LogWithKey> FromLegacy(string? msg)
    {
        if (msg.InVisible())
            return [];
        var begin = msg.IndexOf(Begin, StringComparison.Ordinal);
        var end = msg.IndexOf(End, StringComparison.Ordinal);
        return begin >= 0 && end >= begin && Read(msg, begin, end) is { } pairs ? pairs : [new(Message, msg)];
    }

    private static List<LogWithKey>? Read(string msg, int begin, int end)
    {
        // The markers are the first and the last piece, the pairs between them.
        var pieces = msg[begin..(end + End.Length)].Split(Separator);
        if (pieces.Length % 2 != 0)
            return null;
        var pairs = new List<LogWithKey>();
        var text = "";
        for (var i = 1; i + 1 < pieces.Length; i += 2)
        {
            var (key, value) = (pieces[i], pieces[i + 1]);
            if (key.Length > LongestKey || !key.IsAllEngSmallLetters())
                return null;
            if (key == Message)
                text = value;
            else if (value.Length > 0)
                pairs.Add(new(key, value));
        }
        text = VisibleOrEmpty(msg[..begin]) + text + VisibleOrEmpty(msg[(end + End.Length)..]);
        if (text.Visible())
            pairs.Add(new(Message, text));
        return pairs;
    }

    private static string VisibleOrEmpty(string text) => text.Visible() ? text : "";
}
