namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>The counts of <see cref="TimerAction"/> as an object, for what shows objects.</summary>
public sealed class TimerActionInfoHolder
{
    public static readonly TimerActionInfoHolder Instance = new();

    private TimerActionInfoHolder() { }

    public int Count => TimerAction.TimerCount;
    public int Created => TimerAction.TimerCreated;
}
