namespace KXFrameWork.Interface.IOC;

/// <summary>Where the program's own key for packed files comes from: a setting, never the code.</summary>
public interface IHasTDESLocalKey
{
    string? Key { get; }
}

/// <summary>Appends to a file without waiting for the disk.</summary>
public interface IAsyncFileWriter : IDisposable
{
    /// <summary>Done when everything is written and the file closed, or failed with the first error.</summary>
    Task CloseAsync();

    /// <summary>Copies the bytes, so that the caller can use the array again at once.</summary>
    void Write(byte[] data, int offset, int size);
}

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
    T? FromJson<T>(string str);
}

public interface IMLib461Tools : ISolo
{
    /// <inheritdoc cref="JsonHelper.ConvertToJson"/>
    string ConvertToJson(Type type, IReadOnlyDictionary<string, string> strDict);
}
