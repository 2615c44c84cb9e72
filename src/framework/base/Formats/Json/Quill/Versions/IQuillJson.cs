/*
 * Contract for an engine that can be plugged in: KXQuillJsonFacade takes these five methods as its
 * delegates when a version served by a bound engine is chosen.
 */
using System.Collections;

namespace KXFrameWork.Interface.IOC;

/// <summary>Reads and writes untyped JSON for <see cref="KXQuillJsonExtensions"/>.</summary>
public interface IQuillJson : ISolo
{
    string toJson(Hashtable? obj, bool sort);
    string toJson(Dictionary<string, string>? obj, bool sort);
    string toJson(IList? obj, bool sort);
    ArrayList? stringArrayListFromJson(string? json);
    Hashtable? hashtableFromJson(string? json);
}
