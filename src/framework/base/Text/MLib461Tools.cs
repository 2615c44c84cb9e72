/*
 * Passes the conversion on to the static JsonHelper, so that callers can have it through the
 * interface.
 */
namespace KXFrameWork.Common;

public sealed class MLib461Tools : SingletonI<MLib461Tools, IMLib461Tools>, IMLib461Tools
{
    public string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict) =>
        JsonHelper.ConvertToJson(type, strDict);
}
