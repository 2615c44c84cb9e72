namespace Engine;

/// <summary>Places the virtual cameras after everything has moved, then what shows them.</summary>
internal sealed class VirtualCameras : WorldSystem
{
    internal readonly ActiveList<VirtualCamera> All = new();
    internal readonly ActiveList<CameraBrain> Brains = new();
    internal int Activations;

    public override Stage Stage => Stage.Cameras;

    public override void Step()
    {
        All.Each(static camera => ((VirtualCamera)camera).Settle());
        Brains.Each(static brain => ((CameraBrain)brain).Show());
    }
}
