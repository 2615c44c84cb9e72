/*
 * Counterpart of K7NodeScreenBlack: the same call, with isBright true.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>The map appears again.</summary>
public sealed class K7NodeScreenLight : K7SimpleNode
{
    protected internal override Task DoExecute() => Staging.SwitchScreen(isBright: true);
}
