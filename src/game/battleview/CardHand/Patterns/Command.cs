namespace Patterns;

/// <summary>Something that can be done and undone.</summary>
public abstract class Command
{
    public abstract void Execute();
    public abstract void Undo();
}

/// <summary>Collects what is needed for a <typeparamref name="T"/>; it can stand wherever one is expected.</summary>
public abstract class DataBuilder<T>
{
    public abstract T Build();

    public static implicit operator T(DataBuilder<T> builder) => builder.Build();
}
