namespace MLib;

/// <summary>A value or none; unlike null, it can tell "no value" from "the value null".</summary>
public readonly struct KXNullable<T>(T? v)
{
    public bool HasValue { get; } = true;
    public T? Value { get; } = v;
}
