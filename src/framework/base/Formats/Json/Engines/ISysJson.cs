namespace KXFrameWork.Interface.IOC;

/// <summary>The engine for simple types, of which it takes the fields.</summary>
public interface ISysJson : ISolo
{
    string ToJsonSYS(object? obj);
    T? FromJsonSYS<T>(string json);
}
