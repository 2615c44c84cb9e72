namespace Engine;

/// <summary>
/// Copies of objects, from templates or from what stands in a scene. References within the copied tree lead to the copy's
/// own parts. Everything is in place before the first component of the copy wakes.
/// </summary>
public static class Instantiation
{
    /// <summary>A copy in the active scene, or below <paramref name="parent"/> at the same local placement or, if asked, the same place in the world.</summary>
    public static SceneObject Instantiate(this SceneObject template, Transform? parent = null, bool keepWorld = false)
    {
        var copy = Copy(template, new());
        Join(copy, parent, keepWorld);
        return copy;
    }

    /// <summary>A copy at a place in the world.</summary>
    public static SceneObject Instantiate(this SceneObject template, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var copy = Copy(template, new());
        Place(copy, position, rotation, parent);
        return copy;
    }

    /// <summary>Copies the component's whole object and gives the same component of the copy.</summary>
    public static T Instantiate<T>(this T template, Transform? parent = null, bool keepWorld = false) where T : Component
    {
        var copying = new Copying();
        var copy = Copy(template.Owner, copying);
        Join(copy, parent, keepWorld);
        return Twin(template, copying);
    }

    public static T Instantiate<T>(this T template, Vector3 position, Quaternion rotation, Transform? parent = null) where T : Component
    {
        var copying = new Copying();
        var copy = Copy(template.Owner, copying);
        Place(copy, position, rotation, parent);
        return Twin(template, copying);
    }

    /// <summary>An authored asset of its own, with the same name: its records are copied, what it refers to is shared.</summary>
    public static T Copy<T>(this T asset) where T : Asset
    {
        var known = AuthoredClass.Of(asset.GetType());
        var copy = (T)known.Create();
        copy.Name = asset.Name;
        known.Copy(asset, copy, new());
        return copy;
    }

    private static T Twin<T>(T template, Copying copying) where T : Component => (T?)copying.Of(template)
        ?? throw new InvalidOperationException($"The copy of {template.Owner.Path} got no {typeof(T).Name}");

    private static void Join(SceneObject copy, Transform? parent, bool keepWorld)
    {
        if (parent is null)
            copy.Enter(World.Current.Scenes.Active);
        else
            copy.Transform.SetParent(parent, keepWorld);
    }

    private static void Place(SceneObject copy, Vector3 position, Quaternion rotation, Transform? parent)
    {
        copy.Transform.LocalPosition = parent?.ToLocal(position) ?? position;
        copy.Transform.LocalRotation = parent is null ? rotation : parent.Rotation.Inverse * rotation;
        Join(copy, parent, keepWorld: false);
    }

    private static SceneObject Copy(SceneObject template, Copying copying)
    {
        if (template.IsGone())
            throw new ArgumentException($"{template?.Name ?? "Nothing"} is gone and can't be copied", nameof(template));
        var made = new List<(Component Source, Component Twin)>();
        var copy = Twin(template, null, copying, made);
        copy.Name += "(Clone)";
        foreach (var (source, twin) in made)
        {
            AuthoredClass.Of(source.GetType()).Copy(source, twin, copying);
            if (source.BoundEvents is { } bindings)
                EventBinding.Apply(twin, [.. from binding in bindings
                                             let target = (Component?)copying.Of(binding.Target)
                                             where target is not null
                                             select binding with { Owner = copying.Of(binding.Owner)!, Target = target }]);
        }
        return copy;
    }

    private static SceneObject Twin(SceneObject source, Transform? parent, Copying copying, List<(Component, Component)> made)
    {
        var twin = SceneObject.Detached(source.Name, source.IsRectangle);
        (twin.Tag, twin.Layer, twin.Active, twin.IsStatic) = (source.Tag, source.Layer, source.Active, source.IsStatic);
        twin.Transform.CopyFrom(source.Transform);
        if (parent is not null)
            twin.Transform.SetParent(parent, keepWorld: false);
        copying.Pair(source, twin);
        foreach (var component in source.Components)
        {
            if (component.IsGone())
                continue;
            var copy = twin.TryAdd(component.GetType());
            copying.Pair(component, copy);
            if (copy is not null)
                made.Add((component, copy));
        }
        foreach (var child in source.Transform.Below)
        {
            if (!child.Owner.IsGone())
                Twin(child.Owner, twin.Transform, copying, made);
        }
        return twin;
    }
}
