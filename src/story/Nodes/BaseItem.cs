namespace Scripts.GameMap.EventsGraph;

/// <summary>One piece of staging within a general act.</summary>
public abstract class BaseItem
{
    public abstract Task DoExecute();

    /// <summary>After each run that a player started, whether this was played or not: undo what stays behind.</summary>
    public virtual Task OnGraphTriggerFinished() => Task.CompletedTask;

    public abstract bool ContainsKey(string key);

    /// <summary>Whether it names all objects that it needs.</summary>
    public abstract bool NullCheck();
}
