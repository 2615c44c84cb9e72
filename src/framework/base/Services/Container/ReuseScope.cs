namespace KXFrameWork.Common;

public enum ReuseScope
{
    /// <summary>One object for the whole container, made at the first resolve.</summary>
    Container,

    /// <summary>A new object for each resolve.</summary>
    None,
}
