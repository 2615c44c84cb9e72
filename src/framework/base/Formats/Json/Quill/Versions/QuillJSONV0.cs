namespace MLib;

/// <summary>
/// JSON as the first versions wrote and read it: texts are ASCII, sorting sorts lists too, and a value that can't be written makes all
/// of it null.
/// </summary>
public static class QuillJSONV0
{
    private static int lastErrorIndex = -1;
    private static string lastDecode = "";

    /// <summary>Null for anything that isn't JSON. Half a character fails, and so does a damaged number.</summary>
    public static object? jsonDecode(string? json)
    {
        lastDecode = json ?? "";
        if (json is null)
            return null;
        var reader = new QuillReader(json) { WholeCharacters = true };
        try
        {
            var value = reader.ReadValue();
            lastErrorIndex = -1;
            return value;
        }
        catch (FormatException) when (!reader.IsConverting)
        {
            lastErrorIndex = reader.Index;
            return null;
        }
    }

    public static string? jsonEncode(object? json, bool sort = false)
    {
        try
        {
            return new QuillWriter("QJsonV0") { AsciiOnly = true, Sort = sort, SortLists = true }.Write(json);
        }
        catch (NotSupportedException)
        {
            return null;
        }
    }

    public static bool lastDecodeSuccessful() => lastErrorIndex < 0;
    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The text around the last error.</summary>
    public static string getLastErrorSnippet() => lastErrorIndex is >= 0 and var at && lastDecode is var text
        ? text[Math.Clamp(at - 5, 0, text.Length)..Math.Min(at + 16, text.Length)]
        : "";
}
