namespace Ruvo2.Middleware;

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
