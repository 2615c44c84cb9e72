namespace Engine;

/// <summary>Shows an object while its clip lasts, and leads what runs on it by the time of the clip.</summary>
public class ControlBehaviour(SceneObject thing, IReadOnlyList<ITimeControl> led, bool activates, AfterClip afterwards) : ClipBehaviour
{
    private bool wasActive;

    protected internal override void OnCreated()
    {
        wasActive = thing.Active;
        // A timeline that switched its own object off would end itself.
        for (var at = Director.Transform; at is not null; at = at.Parent)
            activates &= at.Owner != thing;
        Activate(false);
    }

    protected internal override void OnPlay()
    {
        Activate(true);
        for (var i = 0; i < led.Count; i++)
            led[i].OnControlStart();
    }

    protected internal override void OnFrame(double time)
    {
        for (var i = 0; i < led.Count; i++)
            led[i].SetTime(time);
    }

    protected internal override void OnPause()
    {
        for (var i = 0; i < led.Count; i++)
            led[i].OnControlEnd();
        Activate(false);
    }

    protected internal override void OnDestroyed() =>
        Activate(afterwards switch { AfterClip.Active => true, AfterClip.Inactive => false, _ => wasActive });

    private void Activate(bool active)
    {
        if (activates && !thing.IsGone())
            thing.Active = active;
    }
}
