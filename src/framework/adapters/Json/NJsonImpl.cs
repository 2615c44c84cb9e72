/*
 * Makes the extension methods of NJsonExts available as an INJson singleton, adding nothing to
 * them.
 */
namespace KXFrameWork.Common;

public sealed class NJsonImpl : SingletonI<NJsonImpl, INJson>, INJson
{
    public string ToJsonN(object? obj) => NJsonExts.ToJsonN(obj);
    public T? FromJsonN<T>(string json) => NJsonExts.FromJsonN<T>(json);
    public object? FromJsonN(string json, Type type) => NJsonExts.FromJsonN(json, type);
}
