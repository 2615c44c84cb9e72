namespace Scripts.GameMap.EventsGraph;

/// <summary>One piece of a whole scene: what its type says. What was written for other types is kept, and ignored.</summary>
public abstract class ChosenItem : BaseItem
{
    [NamedIn("Story.dll")] public string m_Type = "";

    public abstract BaseItem CurrentItem();

    public override Task OnGraphTriggerFinished() => CurrentItem().OnGraphTriggerFinished();
    public override bool ContainsKey(string key) => CurrentItem().ContainsKey(key);
    public override bool NullCheck() => CurrentItem().NullCheck();
    protected internal override Task DoExecute() => CurrentItem().DoExecute();
}
