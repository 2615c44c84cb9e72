namespace KXFrameWork.Common;

/// <summary>Lets a class run something while its static fields are set: it keeps the result in one of them.</summary>
public sealed class StaticCaller
{
    private static readonly StaticCaller single = new();

    private StaticCaller() { }

    public static StaticCaller Run(Action action)
    {
        action();
        return single;
    }

    public static StaticCaller Create<T>() where T : new()
    {
        New<T>.Make();
        return single;
    }
}
