namespace Patterns;

/// <summary>Collects what is needed for a <typeparamref name="T"/>; it can stand wherever one is expected.</summary>
public abstract class DataBuilder<T>
{
    public abstract T Build();

    public static implicit operator T(DataBuilder<T> builder) => builder.Build();
}
