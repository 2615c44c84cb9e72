namespace Engine;

public sealed class SignalClip : TimelineClip
{
    public string Signal { get; set; } = "";

    protected internal override ClipBehaviour CreateBehaviour(Director director, SceneObject target) => new Sender();

    private sealed class Sender : ClipBehaviour
    {
        protected internal override void OnPlay() => Target.Get<SignalReceiver>()?.Receive(((SignalClip)Clip).Signal);
    }
}
