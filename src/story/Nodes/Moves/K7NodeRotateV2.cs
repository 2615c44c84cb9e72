/*
 * Resolves both options when it runs and returns the task of Staging.Rotate, which gets the
 * duration and the waiting flag too.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="K7NodeRotate"/>
public sealed class K7NodeRotateV2 : K7SimpleNode
{
    public SceneBindingOption obj = new();
    public SceneBindingOption dir = new();
    public bool m_IsWaiting = true;
    public float m_Duration = 0.5f;

    protected internal override Task DoExecute() => Staging.Rotate(obj.TheFinalObj(), dir.TheFinalObj(), m_Duration, m_IsWaiting);
}
