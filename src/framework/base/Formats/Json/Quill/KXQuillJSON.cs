namespace MLib;

/// <summary>Untyped JSON in the one form that no setting changes.</summary>
public static class KXQuillJSON
{
    public static object? jsonDecode(string? json) => QuillJSONV2.jsonDecode(json);
    public static string jsonEncode(object? json, bool sortKeys = false) => QuillJSONV2.jsonEncode(json, sortKeys);
}
