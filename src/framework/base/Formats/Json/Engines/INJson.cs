namespace KXFrameWork.Interface.IOC;

/// <summary>The engine for objects of any type.</summary>
public interface INJson : ISolo
{
    string ToJsonN(object? obj);
    T? FromJsonN<T>(string json);
    object? FromJsonN(string json, Type type);
}
