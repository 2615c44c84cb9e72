namespace Scripts.GameMap.EventsGraph;

/// <summary>Has something played, and goes on at once.</summary>
public abstract class SoundNode : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";

    protected internal override Task DoExecute()
    {
        if (AudioManager.Instance is { } audio)
            Play(audio);
        return Task.CompletedTask;
    }

    protected abstract void Play(AudioManager audio);
}
