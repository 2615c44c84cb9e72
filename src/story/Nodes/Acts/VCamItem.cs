/*
 * Resolves the camera's object when it runs and passes it with m_IsOn to Staging.SwitchCamera.
 * Nothing is awaited, so the graph goes on at once.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Switches a virtual camera on or off.</summary>
public sealed class VCamItem : BaseItem
{
    public SceneBindingOption m_VCam = new();
    public bool m_IsOn = true;

    protected internal override Task DoExecute()
    {
        Staging.SwitchCamera(m_VCam.TheFinalObj(), m_IsOn);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_VCam.ContainsKey(key);
    public override bool NullCheck() => m_VCam.NullCheck();
}
