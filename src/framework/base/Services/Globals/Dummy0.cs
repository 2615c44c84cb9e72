namespace KXFrameWork.Common;

/// <summary>For self-tests of the container, which resolve it by type.</summary>
public class Dummy0 : IContainterTestDummy0
{
    public string? Name { get; set; }
}
