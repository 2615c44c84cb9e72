namespace Engine;

/// <summary>Shows an object for a while. Whatever on it can run by the time of a clip does so.</summary>
public class ControlClip : TimelineClip
{
    /// <summary>The name under which the director knows the object; empty for the one that the track acts on.</summary>
    public string Source { get; set; } = "";

    /// <summary>The object is active during the clip, and inactive before and after it.</summary>
    public bool Activates { get; set; } = true;

    public AfterClip Afterwards { get; set; } = AfterClip.Revert;

    /// <summary>Leads what runs on the objects below, too.</summary>
    public bool IncludesBelow { get; set; }

    protected internal override ClipBehaviour? CreateBehaviour(Director director, SceneObject target)
    {
        if ((Source.Length == 0 ? target : director.Find(Source)) is not { } thing)
            return null;
        var led = IncludesBelow ? thing.AllBelow<ITimeControl>(includeInactive: true) : [.. thing.Components.OfType<ITimeControl>()];
        led.Remove(director);
        return new ControlBehaviour(thing, led, Activates, Afterwards);
    }
}
