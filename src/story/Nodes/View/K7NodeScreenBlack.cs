/*
 * Returns the task of Staging.SwitchScreen, so the switch can be awaited.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>The map goes black.</summary>
public sealed class K7NodeScreenBlack : K7SimpleNode
{
    protected internal override Task DoExecute() => Staging.SwitchScreen(isBright: false);
}
