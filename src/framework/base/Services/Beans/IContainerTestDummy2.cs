namespace KXFrameWork.Interface.IOC;

/// <inheritdoc cref="IContainerTestDummy"/>
public interface IContainerTestDummy2
{
    void Do2();
}
