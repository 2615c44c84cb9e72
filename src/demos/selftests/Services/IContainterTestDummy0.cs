namespace KXFrameWork.Interface.IOC;

public interface IContainterTestDummy0
{
    string Name { get; }
}
