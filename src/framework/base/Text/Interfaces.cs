/*
 * Declares three separate conversions: YAML through strings or through a writer and reader, JSON
 * for a type named by the caller, and JSON from a dictionary of texts.
 */
namespace KXFrameWork.Interface.IOC;

public interface IYamlTool : ISolo
{
    string ToYaml(object? obj);
    object? FromYaml(string str, Type type);
    void Serialize(TextWriter writer, object? graph);
    object? DeSerialize(TextReader reader, Type type);
}

public interface IKXDefaultJson : ISolo
{
    string ToJson<T>(T obj);
    /// <summary>
    /// T can't be inferred from the text, so callers have to name it.
    /// </summary>
    T? FromJson<T>(string str);
}

public interface IMLib461Tools : ISolo
{
    /// <inheritdoc cref="JsonHelper.ConvertToJson"/>
    string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict);
}
