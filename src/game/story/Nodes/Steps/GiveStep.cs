namespace Scripts.GameMap.EventsGraph;

/// <summary>Gives somebody something to carry.</summary>
public abstract class GiveStep : K7SimpleNode
{
    public SceneObject? m_WidgetPrefab;

    // Where it hangs on the bone.

    public Vector3 m_Offset;
    public Vector3 m_Rotate;
    public Vector3 m_Scale = Vector3.One;

    /// <summary>Null is the top of the scene.</summary>
    private protected abstract Transform? Bone { get; }

    protected internal override Task DoExecute()
    {
        var bone = Bone;
        var widget = m_WidgetPrefab.OrThrow("what to carry").Instantiate(bone);
        // By this name it is found again.
        widget.Name = m_WidgetPrefab!.Name;
        (widget.Transform.LocalPosition, widget.Transform.LocalEuler, widget.Transform.LocalScale) = (m_Offset, m_Rotate, m_Scale);
        return Task.CompletedTask;
    }
}
