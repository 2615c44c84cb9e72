using System.Collections;

namespace MLib;

/// <summary>Writes as the first versions did: in ASCII, and sorting sorts lists too. Reads like the others.</summary>
internal sealed class QuillJSONV0 : IQuillJson
{
    public string toJson(Hashtable? obj, bool sort) => Write(obj, sort);
    public string toJson(Dictionary<string, string>? obj, bool sort) => Write(obj, sort);
    public string toJson(IList? obj, bool sort) => Write(obj, sort);
    public ArrayList? stringArrayListFromJson(string? json) => QuillJSONV2Facade.ArrayListFromJsonByV2(json);
    public Hashtable? hashtableFromJson(string? json) => QuillJSONV2Facade.HashtableFromJsonByV2(json);

    private static string Write(object? obj, bool sort) =>
        new QuillWriter("QJsonV0") { AsciiOnly = true, Sort = sort, SortLists = true }.Write(obj);
}
