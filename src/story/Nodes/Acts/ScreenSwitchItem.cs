namespace Scripts.GameMap.EventsGraph;

/// <summary>The map goes light, or black.</summary>
public sealed class ScreenSwitchItem : BaseItem
{
    public bool m_IsBright;

    protected internal override Task DoExecute() => Staging.SwitchScreen(m_IsBright);
}
