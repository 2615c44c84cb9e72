/*
 * Plays its items only while there is a current SceneObjectBindingV2; otherwise it completes at
 * once.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeGeneralActV2 : ActNode<GeneralActItemV2>
{
    protected internal override Task DoExecute() => SceneObjectBindingV2.Current is null ? Task.CompletedTask : base.DoExecute();
}
