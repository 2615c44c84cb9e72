namespace Scripts.GameMap.EventsGraph;

/// <summary>A piece of staging: a step of a graph, or one of several within a <see cref="K7NodeGeneralActV2"/>.</summary>
public abstract class BaseItem : K7SimpleNode
{
    /// <summary>For authors: whether it names all objects that it needs.</summary>
    public virtual bool NullCheck() => true;
}
