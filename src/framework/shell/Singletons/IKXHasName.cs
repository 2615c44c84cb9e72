namespace KXFrameWork.Interface.IOC;

public interface IKXHasName
{
    string Name { get; }
}
