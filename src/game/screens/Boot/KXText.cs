namespace QinglanValley;

/// <summary>Texts of the first screens, which come before any language pack.</summary>
public static class KXText
{
    /// <param name="key">Names the text.</param>
    /// <param name="text">What it says.</param>
    /// <param name="args">Fill it in, if there are any.</param>
    public static string LoadText(string key, string text, params object?[] args) => args.Length == 0 ? text : text.f(args);
}
