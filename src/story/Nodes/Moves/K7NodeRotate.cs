/*
 * Takes the owners of both transforms and leaves the turn to Staging.Rotate, whose task it
 * returns; duration and waiting are passed on unchanged.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody turns the way that something else looks.</summary>
public sealed class K7NodeRotate : K7SimpleNode
{
    [InPort] public Transform? obj;
    [InPort] public Transform? dir;
    public bool m_IsWaiting = true;
    public float m_Duration = 0.5f;

    protected internal override Task DoExecute() =>
        Staging.Rotate(GetInputValue(nameof(obj), obj)?.Owner, GetInputValue(nameof(dir), dir)?.Owner, m_Duration, m_IsWaiting);
}
