namespace Patterns;

/// <summary>Something that can be done and undone.</summary>
public abstract class Command
{
    public abstract void Execute();
    public abstract void Undo();
}
