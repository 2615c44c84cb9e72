/*
 * Resolves both options and places the one on the other, within the call.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="K7NodeSetPos"/>
public sealed class K7NodeSetPosV2 : K7SimpleNode
{
    public SceneBindingOption obj = new();
    public SceneBindingOption pos = new();

    public override bool ContainsKey(string key) => obj.ContainsKey(key) || pos.ContainsKey(key);

    protected internal override Task DoExecute()
    {
        // Without a current binding nothing is resolved or moved, and the graph still goes on.
        if (SceneObjectBindingV2.Current is not null)
            Staging.Place(obj.TheFinalObj(), pos.TheFinalObj());
        return Task.CompletedTask;
    }
}
