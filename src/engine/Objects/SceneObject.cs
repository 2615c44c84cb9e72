using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// A named thing in a scene: a place in the hierarchy and the components that make it something. Objects below a
/// rectangle are rectangles themselves.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private World? world;
    private bool active = true;

    /// <summary>A new object in the active scene, at the origin or below <paramref name="parent"/>.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, parent is RectTransform)
    {
        if (parent is not null)
            Transform.SetParent(parent, keepWorld: false);
        else
            Enter(World.Current.Scenes.Active);
    }

    private SceneObject(string name, bool rectangle)
    {
        Name = name;
        Transform = rectangle ? new RectTransform(this) : new Transform(this);
    }

    /// <summary>
    /// An object outside every scene: its components are made but sleep until it, or the root above it, enters one.
    /// Loaders and copies are built this way, so that everything is in place when the first component wakes.
    /// </summary>
    public static SceneObject Detached(string name, bool rectangle = false) => new(name, rectangle);

    public Transform Transform { get; }

    /// <summary>The rectangle on a canvas; an error for objects that are none.</summary>
    public RectTransform Rect => Transform as RectTransform
        ?? throw new InvalidOperationException($"{Path} has no rectangle: it isn't below a canvas");

    public bool IsRectangle => Transform is RectTransform;

    /// <summary>The scene that holds this object; null for templates and other detached objects.</summary>
    public Scene? Scene { get; private set; }

    public World World => world ?? World.Current;

    /// <summary>The world in which its components live, or null while it is detached.</summary>
    internal World? LivingWorld => world;

    /// <summary>Free words to find it by: "Player", "MainCamera".</summary>
    public string Tag { get; set; } = "";

    /// <summary>The layer by name, for rays, overlaps and cameras that see only some.</summary>
    public string Layer { get; set; } = "";

    /// <summary>Whether the object never moves, so that whoever follows it needs to look only once.</summary>
    public bool IsStatic { get; set; }

    public IReadOnlyList<Component> Components => components;

    /// <summary>The object's own switch; see <see cref="ActiveInHierarchy"/> for what counts.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;
            active = value;
            Transform.Parent?.ChildrenChanged();
            Wake();
        }
    }

    /// <summary>Active, as are all above it.</summary>
    public bool ActiveInHierarchy { get; private set; } = true;

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => Transform.Parent is { } parent ? $"{parent.Owner.Path}/{Name}" : Name;

    public T Add<T>() where T : Component, new() => (T)Attach(new T());

    public Component Add(Type type)
    {
        if (!typeof(Component).IsAssignableFrom(type) || type.IsAbstract)
            throw new ArgumentException($"{type} is no component class that can be added", nameof(type));
        return Attach((Component)AuthoredClass.Of(type).Create());
    }

    /// <summary>For loaders and copies: a component that refuses to be made is missing, the rest of its tree isn't.</summary>
    internal Component? TryAdd(Type type)
    {
        try
        {
            return Add(type);
        }
        catch (Exception e)
        {
            EngineConsole.Error($"{Path} stays without {type.Name}: {e.Message}");
            return null;
        }
    }

    private Component Attach(Component component)
    {
        component.Attach(this);
        components.Add(component);
        world?.Scenes.NoteChange();
        component.Refresh();
        return component;
    }

    /// <summary>The first component that is a <typeparamref name="T"/>, which may be an interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.Destroyed)
                return found;
        }
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => (component = Get<T>()) is not null;

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first <typeparamref name="T"/> on this object or below it, depth first.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy || Destroyed)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Transform.Below)
        {
            if (child.Owner.GetBelow<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Every <typeparamref name="T"/> on this object and below it, depth first.</summary>
    public List<T> AllBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>Adds every <typeparamref name="T"/> on this object and below it to a list, depth first.</summary>
    public void Collect<T>(List<T> into, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy || Destroyed)
            return;
        foreach (var component in components)
        {
            if (component is T found && !component.Destroyed)
                into.Add(found);
        }
        foreach (var child in Transform.Below)
            child.Owner.Collect(into, includeInactive);
    }

    /// <summary>The nearest <typeparamref name="T"/> on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
        {
            if (at.Owner.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>A child by its path of names, "Scroll View/Viewport/Content"; inactive ones count.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var name in path.AsSpan().Split('/'))
        {
            if (at.Transform.ChildNamed(path.AsSpan(name)) is not { } child)
                return null;
            at = child.Owner;
        }
        return at;
    }

    /// <summary>The first object of that name at any depth below; inactive ones count.</summary>
    public SceneObject? FindDeep(string name)
    {
        foreach (var child in Transform.Below)
        {
            if (child.Owner.Destroyed)
                continue;
            if (child.Owner.Name == name)
                return child.Owner;
            if (child.Owner.FindDeep(name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// Destroys this object and all below it. They count as gone at once; they leave the scene, and hear
    /// <see cref="Component.OnDestroyed"/>, at the end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (Destroyed)
            return;
        MarkDestroyed();
        Transform.Parent?.ChildrenChanged();
        if (world is null)
            Leave();
        else
            world.Scenes.Doomed.Add(this);
    }

    /// <summary>Destroys without waiting for the end of the frame.</summary>
    public void DestroyNow()
    {
        MarkDestroyed();
        Leave();
    }

    /// <summary>Destroys all children and detaches them, so that the container is empty when this returns.</summary>
    public void DestroyChildren()
    {
        while (Transform.Children.Count > 0)
        {
            var child = Transform.Children[^1].Owner;
            child.Active = false;
            child.Transform.SetParent(null, keepWorld: false);
            child.Destroy();
        }
    }

    public void Remove(Component component)
    {
        if (component.Owner != this || component.Destroyed)
            return;
        component.Destroyed = true;
        component.Refresh();
        Farewell(component);
        components.Remove(component);
    }

    /// <summary>Puts a detached object, or a root of another scene, into a scene; what is active below it wakes.</summary>
    public void Enter(Scene scene)
    {
        if (Scene == scene && Transform.Parent is null)
            return;
        if (Transform.Parent is not null)
            throw new InvalidOperationException($"{Path} has a parent: only roots enter a scene");
        Scene?.RootList.Remove(Transform);
        scene.RootList.Add(Transform);
        Place(scene);
        Wake();
    }

    /// <summary>Puts detached roots into a scene. All are there when the first of them wakes.</summary>
    internal static void Enter(Scene scene, List<SceneObject> roots)
    {
        foreach (var root in roots)
        {
            scene.RootList.Add(root.Transform);
            root.Place(scene);
        }
        foreach (var root in roots)
            root.Wake();
    }

    /// <summary>Takes over scene and world from a new parent, or from the scene it entered.</summary>
    internal void Place(Scene? scene)
    {
        Scene = scene;
        world = scene?.World;
        world?.Scenes.NoteChange();
        foreach (var child in Transform.Below)
            child.Owner.Place(scene);
    }

    /// <summary>The hierarchy above may have changed: settle what is active, then let the components know.</summary>
    internal void Wake()
    {
        Settle(Transform.Parent?.Owner.ActiveInHierarchy ?? true);
        world?.Scenes.NoteChange();
        Notify();
    }

    private void Settle(bool above)
    {
        ActiveInHierarchy = above && active;
        foreach (var child in Transform.Below)
            child.Owner.Settle(ActiveInHierarchy);
    }

    private void Notify()
    {
        if (world is null)
            return;
        // A callback may add or remove components and children: go by index, over what is there then.
        for (var i = 0; i < components.Count; i++)
            components[i].Refresh();
        for (var i = 0; i < Transform.Children.Count; i++)
            Transform.Children[i].Owner.Notify();
    }

    private void MarkDestroyed()
    {
        Destroyed = true;
        foreach (var component in components)
            component.Destroyed = true;
        foreach (var child in Transform.Below)
            child.Owner.MarkDestroyed();
    }

    internal void Leave()
    {
        for (var i = 0; i < components.Count; i++)
            components[i].Refresh();
        while (Transform.Children.Count > 0)
        {
            var child = Transform.Children[0].Owner;
            child.MarkDestroyed();
            child.Leave();
        }
        // Whoever goes may take others along.
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            Farewell(component);
            if (i >= components.Count || components[i] != component)
                i = -1;
        }
        Transform.Detach();
        Scene?.RootList.Remove(Transform);
        Scene = null;
        world = null;
    }

    private void Farewell(Component component)
    {
        component.StopRoutines();
        if (!component.Awoken)
            return;
        component.Awoken = false;
        World.Call(component, static c => c.OnDestroyed());
    }
}
