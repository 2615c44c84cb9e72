/*
 * Sets a trigger on the animator, or through the HybridMixer found beside it, and then holds the
 * graph until the frame ends.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Fires a trigger of somebody's animation controller.</summary>
public abstract class AnimatorStep : K7SimpleNode
{
    public string m_TriggerName = "";

    private protected abstract Animator? Animator { get; }

    protected internal override async Task DoExecute()
    {
        await Frame.Next();
        // Looked up only after the frame has passed, so an animator that vanished meanwhile throws
        // here.
        var animator = Animator.Alive() ?? throw new InvalidOperationException("There is no animator for " + m_TriggerName);
        if (animator.Get<HybridMixer>() is { } mixer)
        {
            mixer.Controller.KeepStateOnStop = true;
            await Frame.Next();
            mixer.Animator.SetTrigger(m_TriggerName);
            // Only the mixer's way waits out a fade.
            await Frame.Wait(mixer.Controller.FadeDuration);
        }
        else
        {
            animator.SetTrigger(m_TriggerName);
        }
        await Frame.End();
    }
}
