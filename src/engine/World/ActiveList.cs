using System.Runtime.InteropServices;

namespace Engine;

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
