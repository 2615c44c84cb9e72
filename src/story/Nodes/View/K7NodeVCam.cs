namespace Scripts.GameMap.EventsGraph;

/// <summary>Switches a virtual camera on or off.</summary>
public sealed class K7NodeVCam : K7SimpleNode
{
    [InPort] public VirtualCamera? vcam;
    public bool isOn = true;

    protected internal override Task DoExecute()
    {
        Staging.SwitchCamera(GetInputValue(nameof(vcam), vcam)?.Owner, isOn);
        return Task.CompletedTask;
    }
}
