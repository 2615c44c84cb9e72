namespace ZiruZudidu.Scripts.StoryNodes;

/// <summary>What authors call a kind of <see cref="IStoryNodeInner"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StoryInnerNodeAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
