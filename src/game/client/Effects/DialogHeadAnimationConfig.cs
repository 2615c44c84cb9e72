namespace QinglanValley;

/// <summary>How a head moves while somebody speaks: pictures, and how long the last one stays.</summary>
public sealed class DialogHeadAnimationConfig
{
    public string Name = "";
    public List<Sprite> Heads = [];

    /// <summary>Seconds for each picture.</summary>
    public float Interval = 0.05f;

    public bool Loop;

    /// <summary>Between two rounds, at least and at most.</summary>
    public Vector2 LoopIntervalRange;
}
