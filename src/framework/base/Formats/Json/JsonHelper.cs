using System.Text.Encodings.Web;

namespace MLib;

public static class JsonHelper
{
    /// <summary>
    /// An object as JSON from the texts of its members. The type says which members are objects or lists: their texts are
    /// JSON already, all others become strings.
    /// </summary>
    public static string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict)
    {
        var json = StringBuilderByAP.Create("ConvertToJson");
        json.Append('{');
        foreach (var (name, text) in strDict)
        {
            if (json.Length > 1)
                json.Append(',');
            AppendString(ref json, name);
            json.Append(':');
            if (type.GetProperty(name)?.PropertyType is { IsValueType: false } member && member != typeof(string))
                json.Append(text ?? "null");
            else
                AppendString(ref json, text ?? "");
        }
        json.Append('}');
        return json.ToStringAndDispose();
    }

    private static void AppendString(ref StringBuilderByAP json, string text)
    {
        json.Append('"');
        json.Append(JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(text));
        json.Append('"');
    }
}
