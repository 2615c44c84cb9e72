/*
 * Declares a conversion to JSON from a dictionary of texts and a type.
 */
namespace KXFrameWork.Interface.IOC;

public interface IMLib461Tools : ISolo
{
    /// <inheritdoc cref="JsonHelper.ConvertToJson"/>
    string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict);
}
