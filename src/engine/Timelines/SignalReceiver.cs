namespace Engine;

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
