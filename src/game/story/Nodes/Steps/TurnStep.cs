/*
 * Keeps one Turn for the step's whole life, so that the end of the graph can undo what DoExecute
 * turned.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody turns to something, and back again when the graph ends.</summary>
public abstract class TurnStep : BaseItem
{
    private protected readonly Turn turn = new();

    private protected abstract SceneObject? Who { get; }
    private protected abstract SceneObject? Target { get; }

    public void BackToDefaultAnimation() => turn.BackToDefaultAnimation();

    public override Task OnGraphTriggerFinished()
    {
        // Not awaited: whoever ends the graph goes on while he still turns.
        turn.Back().Forget();
        return Task.CompletedTask;
    }

    protected internal override Task DoExecute() => turn.To(Who, Target);
}
