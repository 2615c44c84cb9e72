namespace MLib;

public static partial class StrModifyExts
{
    private const string Indent = "    ";

    /// <summary>Lays JSON out in lines. What isn't JSON comes out somehow, never as an error.</summary>
    public static string IndentJsonG(this string json)
    {
        var text = new StringBuilderByAP(json.Length * 2, "IndentJsonG");
        var level = 0;
        var inString = false;
        var escaped = false;
        foreach (var c in json)
        {
            if (c == '"' && !escaped)
                inString = !inString;
            escaped = c == '\\' && !escaped;
            if (inString)
            {
                text.Append(c);
                continue;
            }
            if (c is '}' or ']')
            {
                level--;
                NewLine();
            }
            text.Append(c);
            if (c is '{' or '[')
                level++;
            if (c is '{' or '[' or ',')
                NewLine();
            else if (c == ':')
                text.Append(' ');
        }
        return text.ToStringAndDispose();

        void NewLine()
        {
            text.Append(Environment.NewLine);
            for (var i = 0; i < level; i++)
                text.Append(Indent);
        }
    }
}
