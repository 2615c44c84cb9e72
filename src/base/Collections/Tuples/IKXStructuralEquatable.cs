using System.Collections;

namespace MLib;

/// <summary>Equality by content, as somebody else compares it.</summary>
public interface IKXStructuralEquatable
{
    bool Equals(object? other, IEqualityComparer comparer);
    int GetHashCode(IEqualityComparer comparer);
}
