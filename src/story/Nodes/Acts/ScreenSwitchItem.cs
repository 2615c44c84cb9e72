namespace Scripts.GameMap.EventsGraph;

/// <summary>The map goes light, or black.</summary>
public sealed class ScreenSwitchItem : BaseItem
{
    public bool m_IsBright;

    public override Task DoExecute() => Staging.SwitchScreen(m_IsBright);
    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => true;
}
