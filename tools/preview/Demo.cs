using Engine;

namespace Preview;

/// <summary>Something to look at that is built in code: derive from this in Demos and name the class on the command line.</summary>
public abstract class Demo : IOverlay
{
    /// <summary>The game's content is open.</summary>
    public virtual void Build(World world) { }

    /// <summary>Each frame, over what was built.</summary>
    public virtual void Paint(World world, Painter painter) { }

    int IOverlay.Order => 0;

    void IOverlay.Draw(Painter painter) => Paint(World.Current, painter);
}

/// <summary>A demo for a player who has just logged in.</summary>
public abstract class PlayerDemo : Demo;
