namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="K7NodeVCam"/>
public sealed class K7NodeVCamV2 : K7SimpleNode
{
    public SceneBindingOption vcam = new();
    public bool isOn = true;

    protected internal override Task DoExecute()
    {
        Staging.SwitchCamera(vcam.TheFinalObj()?.Get<VirtualCamera>()?.Owner, isOn);
        return Task.CompletedTask;
    }
}
