namespace Scripts.GameMap.EventsGraph;

/// <summary>Takes away all that somebody carries of a kind.</summary>
public abstract class TakeStep : K7SimpleNode
{
    /// <summary>The template that it was made of; only the name counts.</summary>
    public SceneObject? m_RoleWidgetObject;

    private protected abstract SceneObject? Bone { get; }

    protected internal override Task DoExecute()
    {
        foreach (var child in Bone.OrThrow("on whom it hangs").Transform.Children.ToList())
        {
            if (child.Owner.Name == m_RoleWidgetObject.OrThrow("what to take away").Name)
                child.Owner.Destroy();
        }
        return Task.CompletedTask;
    }
}
