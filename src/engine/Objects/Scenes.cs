namespace Engine;

/// <summary>The open scenes of a world, and the look-ups across them.</summary>
public sealed class Scenes
{
    private readonly World world;
    private readonly List<Scene> open = [];
    private readonly Scene kept;
    private readonly Dictionary<(Type, bool), (Component? Found, long Changes)> only = [];
    private long changes;
    internal readonly List<SceneObject> Doomed = [];

    internal Scenes(World world)
    {
        this.world = world;
        kept = new Scene(world, "", "");
        Active = Create("Empty");
    }

    /// <summary>The scene that new objects join.</summary>
    public Scene Active
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            EngineConsole.Guard(ActiveChanged, value);
        }
    }

    /// <summary>In the order in which they were opened, without the objects kept across scenes.</summary>
    public IReadOnlyList<Scene> Open => open;

    /// <summary>After the objects of a scene have woken and before they start, for each scene that is opened.</summary>
    public event Action<Scene>? Loaded;

    public event Action<Scene>? ActiveChanged;

    /// <summary>Opens a scene without objects.</summary>
    public Scene Create(string name, string key = "")
    {
        var scene = new Scene(world, name, key);
        open.Add(scene);
        return scene;
    }

    /// <summary>
    /// Opens a scene of the open bundles by its key, whose extension may be missing, or by its bare name. It takes the place
    /// of all scenes that are open, or joins them. Null, and nothing changed, when there is no such scene.
    /// </summary>
    public Loading<Scene> Load(string name, bool add = false)
    {
        var found = world.Assets.FindScene(name);
        // While two scenes are in memory, nothing else should be that nobody needs. At the start there is nothing yet.
        if (found is not null && !add && GraphicsMemory.Used > 0)
            world.Assets.ReleaseLater(recent: false);
        return new(
            world,
            progress =>
            {
                if (found is not null)
                    world.Assets.Prepare(found.Key, typeof(Scene), progress);
            },
            () =>
            {
                if (found is not null)
                    return Enter(found, add);
                EngineConsole.Error($"No open bundle has a scene {name}");
                return null;
            });
    }

    private Scene Enter(BundleEntry found, bool add)
    {
        var objects = found.OpenScene();
        var scene = Create(Path.GetFileNameWithoutExtension(found.Key), found.Key);
        if (!add)
        {
            foreach (var other in open.ToArray())
            {
                if (other != scene)
                    Close(other);
            }
        }
        // Not earlier: what there may be only one of is gone by now.
        SceneObject.Enter(scene, objects());
        EngineConsole.Guard(Loaded, scene);
        return scene;
    }

    /// <summary>Destroys the objects of a scene at once. The last open scene is replaced by an empty one.</summary>
    public void Close(Scene scene)
    {
        if (!open.Remove(scene))
            return;
        scene.IsLoaded = false;
        while (scene.RootList.Count > 0)
            scene.RootList[^1].Owner.DestroyNow();
        // What was the only one of its kind would keep the whole scene in memory.
        foreach (var (kind, known) in only)
        {
            if (known.Found is { Destroyed: true })
                only.Remove(kind);
        }
        if (Active == scene)
            Active = open.Count > 0 ? open[^1] : Create("Empty");
    }

    /// <summary>Moves a root object to where scene changes don't reach it.</summary>
    public void Keep(SceneObject root) => root.Enter(kept);

    public bool IsKept(SceneObject thing) => thing.Scene == kept;

    /// <summary>The first component of a kind, in the order of scenes and depth first; kept objects come first.</summary>
    public T? First<T>(bool includeInactive = false) where T : class
    {
        for (var at = -1; at < open.Count; at++)
        {
            var roots = at < 0 ? kept.RootList : open[at].RootList;
            for (var i = 0; i < roots.Count; i++)
            {
                if (roots[i].Owner.GetBelow<T>(includeInactive) is { } found)
                    return found;
            }
        }
        return null;
    }

    /// <summary>
    /// The component of which there is one at most, such as the manager of something. It is remembered, so this may be
    /// asked at any time, also where there is none.
    /// </summary>
    public T? Only<T>(bool includeInactive = false) where T : Component
    {
        if (only.TryGetValue((typeof(T), includeInactive), out var known)
            && (known.Found is null ? known.Changes == changes : !known.Found.Destroyed && (includeInactive || known.Found.Owner.ActiveInHierarchy)))
            return (T?)known.Found;
        var found = First<T>(includeInactive);
        only[(typeof(T), includeInactive)] = (found, changes);
        return found;
    }

    public List<T> All<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Everywhere())
        {
            foreach (var root in scene.RootList)
                root.Owner.Collect(found, includeInactive);
        }
        return found;
    }

    /// <summary>The first active object of that name, or at the path that begins with a root's name.</summary>
    public SceneObject? Find(string name) => Find(thing => thing.Name == name)
        ?? (name.IndexOf('/', StringComparison.Ordinal) is var slash and > 0 ? Find(name[..slash])?.Find(name[(slash + 1)..]) : null);

    public SceneObject? FindTagged(string tag) => Find(thing => thing.Tag == tag);

    private SceneObject? Find(Func<SceneObject, bool> fits)
    {
        foreach (var scene in Everywhere())
        {
            foreach (var root in scene.RootList)
            {
                if (Below(root.Owner) is { } found)
                    return found;
            }
        }
        return null;

        SceneObject? Below(SceneObject at)
        {
            if (!at.ActiveInHierarchy || at.Destroyed)
                return null;
            if (fits(at))
                return at;
            foreach (var child in at.Transform.Below)
            {
                if (Below(child.Owner) is { } found)
                    return found;
            }
            return null;
        }
    }

    private IEnumerable<Scene> Everywhere()
    {
        yield return kept;
        for (var i = 0; i < open.Count; i++)
            yield return open[i];
    }

    /// <summary>Something was added, moved or switched: what wasn't there may be there now.</summary>
    internal void NoteChange() => changes++;

    internal void BuryTheDead()
    {
        for (var i = 0; i < Doomed.Count; i++)
            Doomed[i].Leave();
        Doomed.Clear();
    }

    internal void CloseAll()
    {
        while (open.Count > 0)
        {
            var scene = open[^1];
            open.RemoveAt(open.Count - 1);
            scene.IsLoaded = false;
            while (scene.RootList.Count > 0)
                scene.RootList[^1].Owner.DestroyNow();
        }
        while (kept.RootList.Count > 0)
            kept.RootList[^1].Owner.DestroyNow();
    }
}

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene
{
    /// <summary>The extension of scene files, the last part of a scene's key.</summary>
    public const string Extension = ".scene";

    internal readonly List<Transform> RootList = [];

    internal Scene(World world, string name, string key)
    {
        World = world;
        Name = name;
        Key = key;
    }

    public World World { get; }

    /// <summary>The short name, "BattleScene".</summary>
    public string Name { get; }

    /// <summary>The asset key that it was loaded from; empty for a scene made by code.</summary>
    public string Key { get; }

    public bool IsLoaded { get; internal set; } = true;

    public IReadOnlyList<Transform> Roots => RootList;

    public override string ToString() => Name;
}
