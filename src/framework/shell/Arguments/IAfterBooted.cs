namespace KXFrameWork.Interface.IOC;

public interface IAfterBooted
{
    void OnBooted();
}
