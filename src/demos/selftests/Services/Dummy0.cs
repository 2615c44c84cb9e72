namespace KXFrameWork.Interface.IOC;

public sealed class Dummy0 : IContainterTestDummy0
{
    public string Name { get; set; } = "";
}
