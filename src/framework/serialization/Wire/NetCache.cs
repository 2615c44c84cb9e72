namespace KXProtoBuf;

/// <summary>
/// The objects of one message that may be meant again, numbered in the order in which they came. The message's own object is the first.
/// </summary>
public sealed class NetCache
{
    private readonly List<object?> objects = [];
    private readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);

    public object? this[int number]
    {
        get => (uint)number < (uint)objects.Count ? objects[number] : null;
        internal set => objects[number] = value;
    }

    /// <returns>Its number, and whether it was there before.</returns>
    internal (int Number, bool Known) Add(object? value)
    {
        if (value is not null && numbers.TryGetValue(value, out var known))
            return (known, true);
        objects.Add(value);
        if (value is not null)
            numbers.Add(value, objects.Count - 1);
        return (objects.Count - 1, false);
    }
}
