using System.Runtime.InteropServices;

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

/// <summary>The stages of one frame, in the order in which they run. Work posted to the main thread runs after each of them.</summary>
public enum Stage
{
    /// <summary>Input gathered since the last frame is read and its pointer events are delivered.</summary>
    Input,
    /// <summary>Fixed steps, contacts between colliders.</summary>
    Physics,
    /// <summary><see cref="Component.OnStart"/> of what became active, then <see cref="Component.OnUpdate"/>.</summary>
    Update,
    /// <summary>Routines and frame waits go on.</summary>
    Waits,
    Tweens,
    /// <summary>Clips, controllers, timelines.</summary>
    Animation,
    /// <summary><see cref="Component.OnLateUpdate"/>.</summary>
    LateUpdate,
    /// <summary>Cameras take their final place.</summary>
    Cameras,
    Layout,
    Draw,
    /// <summary>Waits for the end of the frame go on; destroyed objects leave.</summary>
    EndOfFrame,
}

/// <summary>
/// The active components of one kind, for a system that walks them. They join when they are enabled; whoever is inactive
/// meanwhile is passed over, so that callbacks may switch and destroy what they like.
/// </summary>
internal sealed class ActiveList<T> where T : Component
{
    private readonly List<T> items = [];

    /// <summary>For walks that call nobody. Some may be inactive.</summary>
    internal ReadOnlySpan<T> Items => CollectionsMarshal.AsSpan(items);

    internal void Add(T item)
    {
        if (!items.Contains(item))
            items.Add(item);
    }

    internal void Each(Action<Component> call)
    {
        for (var i = 0; i < items.Count; i++)
        {
            if (items[i].IsActive)
                items[i].World.Call(items[i], call);
        }
        items.RemoveAll(static item => !item.IsActive);
    }
}
