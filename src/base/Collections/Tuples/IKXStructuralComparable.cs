using System.Collections;

namespace MLib;

/// <summary>Order by content, as somebody else compares it.</summary>
public interface IKXStructuralComparable
{
    int CompareTo(object? other, IComparer comparer);
}
