/*
 * Declares how objects become JSON and come back; the caller names the type to read.
 */
namespace KXFrameWork.Interface.IOC;

public interface IKXDefaultJson : ISolo
{
    string ToJson<T>(T obj);
    T? FromJson<T>(string str);
}
