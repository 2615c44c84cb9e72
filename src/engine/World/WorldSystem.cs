namespace Engine;

/// <summary>
/// A part of the engine that works once a frame: physics, tweens, layout. There is one of each type in a world, made by
/// the first <see cref="World.System{T}"/> that asks for it.
/// </summary>
public abstract class WorldSystem
{
    public World World { get; internal set; } = null!;

    /// <summary>The stage in which <see cref="Step"/> is called, after the world's own work of that stage.</summary>
    public abstract Stage Stage { get; }

    /// <summary>Where several systems share a stage, the lower number steps first.</summary>
    public virtual int Order => 0;

    public virtual void Step() { }

    /// <summary>The world ends: let go of what outlives it.</summary>
    public virtual void Close() { }
}
