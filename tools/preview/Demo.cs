using Engine;

namespace Preview;

/// <summary>Something to look at that is built in code: derive from this in Demos and name the class on the command line.</summary>
public abstract class Demo
{
    public virtual void Build(World world) { }

    public virtual void Paint(World world, Painter painter) { }
}
