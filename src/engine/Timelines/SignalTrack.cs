namespace Engine;

/// <summary>Sends signals to the <see cref="SignalReceiver"/> of its object.</summary>
public sealed class SignalTrack : TimelineTrack<SignalClip>;

public sealed class SignalClip : TimelineClip
{
    public string Signal { get; set; } = "";

    protected internal override ClipBehaviour CreateBehaviour(Director director, SceneObject target) => new Sender();

    private sealed class Sender : ClipBehaviour
    {
        protected internal override void OnPlay() => Target.Get<SignalReceiver>()?.Receive(((SignalClip)Clip).Signal);
    }
}

/// <summary>Answers the signals of timelines.</summary>
public sealed class SignalReceiver : Component
{
    public List<SignalReaction> Reactions { get; set; } = [];

    public void Receive(string signal)
    {
        for (var i = 0; i < Reactions.Count; i++)
        {
            if (Reactions[i].Signal == signal)
                EngineConsole.Guard(Reactions[i].Happened);
        }
    }
}

public sealed class SignalReaction
{
    public string Signal { get; set; } = "";
    public Action? Happened { get; set; }
}
