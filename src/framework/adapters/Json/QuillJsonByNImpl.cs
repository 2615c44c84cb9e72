/*
 * Turns tables, dictionaries and lists into JSON through NJsonExts and reads lists of strings
 * back.
 */
using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Untyped JSON by the engine for objects, which can't read it into hash tables.</summary>
public sealed class QuillJsonByNImpl : SingletonI<QuillJsonByNImpl, IQuillJsonByN>, IQuillJsonByN
{
    public string toJson(Hashtable? obj, bool sort) => (sort ? obj?.ToSortedStrDict() : (object?)obj).ToJsonN();

    /// <summary>
    /// SortedDictionary orders the keys by the current culture's comparison, not by ordinal values.
    /// </summary>
    public string toJson(Dictionary<string, string>? obj, bool sort) =>
        (sort && obj is not null ? new SortedDictionary<string, string>(obj) : (object?)obj).ToJsonN();

    /// <summary>
    /// The items keep their order whatever sort says.
    /// </summary>
    public string toJson(IList? obj, bool sort) => obj.ToJsonN();

    public ArrayList? stringArrayListFromJson(string? json) =>
        json?.FromJsonN<List<string>>() is { } strings ? new(strings) : null;

    public Hashtable? hashtableFromJson(string? json) => throw new NotImplementedException();
}
