namespace Engine;

/// <summary>What follows in a packed value.</summary>
internal enum PackedTag : byte
{
    Nothing,
    No,
    Yes,
    /// <summary>A whole number: seven bits a byte, sign lowest.</summary>
    Whole,
    Single,
    Double,
    Text,
    /// <summary>A count and as many values.</summary>
    List,
    /// <summary>A class, a count and as many pairs of member and value.</summary>
    Record,
    /// <summary>Another asset, by its place in the list of links.</summary>
    Link,
    /// <summary>An object of the same file.</summary>
    Object,
    /// <summary>A component of the same file.</summary>
    Component,
    /// <summary>A count and as many pairs of component and method name.</summary>
    Calls,
}
