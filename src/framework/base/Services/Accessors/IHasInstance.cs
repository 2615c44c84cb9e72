namespace KXFrameWork.Interface.IOC;

public interface IHasInstance<out T>
{
    T? I { get; }
}
