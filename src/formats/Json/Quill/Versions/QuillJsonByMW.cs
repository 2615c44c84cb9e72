/*
 * Writes through QuillJSONV2.jsonEncode, handing on the wish to sort, and reads through
 * QuillJSONV2Facade. It keeps no state, and KXQuillJsonFacade starts with it until another version
 * is set.
 */
using System.Collections;

namespace MLib;

internal sealed class QuillJsonByMW : IQuillJson
{
    public string toJson(Hashtable? obj, bool sort) => QuillJSONV2.jsonEncode(obj, sort);
    public string toJson(Dictionary<string, string>? obj, bool sort) => QuillJSONV2.jsonEncode(obj, sort);
    public string toJson(IList? obj, bool sort) => QuillJSONV2.jsonEncode(obj, sort);
    public ArrayList? stringArrayListFromJson(string? json) => QuillJSONV2Facade.ArrayListFromJsonByV2(json);
    public Hashtable? hashtableFromJson(string? json) => QuillJSONV2Facade.HashtableFromJsonByV2(json);
}
