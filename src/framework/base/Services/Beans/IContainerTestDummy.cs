namespace KXFrameWork.Interface.IOC;

/// <summary>One of the services of the bean that does nothing.</summary>
public interface IContainerTestDummy
{
    void Do();
}
