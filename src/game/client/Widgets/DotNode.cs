namespace QinglanValley;

/// <summary>A place in the tree of red dots.</summary>
public sealed class DotNode
{
    public bool isShow;

    /// <summary>Hears whether there is news.</summary>
    public Action<bool>? callback;

    /// <summary>Tells whether there is news.</summary>
    public Func<bool>? checkFunc;
}
