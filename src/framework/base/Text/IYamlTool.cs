/*
 * Declares how objects become YAML and come back, through strings or the caller's writer and
 * reader.
 */
namespace KXFrameWork.Interface.IOC;

public interface IYamlTool : ISolo
{
    string ToYaml(object? obj);
    object? FromYaml(string str, Type type);
    void Serialize(TextWriter writer, object? graph);
    object? DeSerialize(TextReader reader, Type type);
}
