namespace KXFrameWork.Common;

public interface IContainterTestDummy0
{
    string? Name { get; set; }
}
