/*
 * Sets out cloning, writing and reading of messages, with the type known at compile time or only
 * at run time.
 */
namespace KXFrameWork.Interface.IOC;

/// <summary>A serializer for the same messages.</summary>
public interface IProtobuf
{
    T? DeepClone<T>(T? instance);
    void Serialize<T>(Stream destination, T instance);
    T? Deserialize<T>(Stream source);
    object? Deserialize(Type type, Stream source);
    object? NonGenericDeserialize(Type type, Stream source);
}
