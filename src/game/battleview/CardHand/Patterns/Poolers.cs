/*
 * Hands out objects for reuse: GenericPooler keeps plain ones that it constructs itself,
 * TemplatePooler keeps scene copies for each template. Both move an object from a free list to a
 * busy one on Get, make another when none is free, and take it back as free only if it was busy.
 * On its return a plain object is restarted, while a scene copy is switched off and put under the
 * pool.
 */
namespace Patterns;

/// <summary>Plain objects that are used again.</summary>
public class GenericPooler<T> where T : class, IPoolableObject, new()
{
    private readonly List<T> busyObjects = [], freeObjects = [];

    public GenericPooler(int startingSize)
    {
        StartSize = startingSize;
        for (var i = 0; i < startingSize; i++)
            freeObjects.Add(new());
    }

    public int StartSize { get; }
    public int SizeFreeObjects => freeObjects.Count;
    public int SizeBusyObjects => busyObjects.Count;
    public Type PoolType => typeof(T);

    public T Get()
    {
        T taken;
        if (freeObjects.Count > 0)
        {
            // The last one is taken, as removing it from the end shifts no others.
            taken = freeObjects[^1];
            freeObjects.RemoveAt(freeObjects.Count - 1);
        }
        else
        {
            taken = new();
        }
        busyObjects.Add(taken);
        return taken;
    }

    /// <summary>Only what came from here comes back.</summary>
    public void Release(T released)
    {
        if (released is null)
            throw new GenericPoolerArgumentException("Can't Release a null object");
        // A second release of the same object ends here, so it can't be free twice and go to two
        // users.
        if (!busyObjects.Remove(released))
            return;
        released.Restart();
        freeObjects.Add(released);
    }
}

/// <summary>Copies of templates that are used again.</summary>
public sealed class TemplatePooler : SingletonMB<TemplatePooler>
{
    public SceneObject[] modelsPooled = [];

    /// <summary>How many copies of each are made at once.</summary>
    public int startSize = 10;

    /// <summary>
    /// Both have the same templates as keys, filled together in OnEnabled; Get and the releases
    /// rely on that.
    /// </summary>
    private readonly Dictionary<SceneObject, List<SceneObject>> poolAbleObjects = [], busyObjects = [];

    /// <summary>Null for a template that isn't pooled.</summary>
    public SceneObject? Get(SceneObject template)
    {
        if (!poolAbleObjects.TryGetValue(template, out var free))
            return null;
        // Copies that are gone are dropped first, so that none of them is handed out.
        free.RemoveAll(copy => copy.IsGone());
        var taken = free.Count > 0 ? free[^1] : template.Instantiate(Transform);
        free.Remove(taken);
        busyObjects[template].Add(taken);
        taken.Active = true;
        return taken;
    }

    public void ReleasePooledObject(SceneObject template, SceneObject instance)
    {
        // The template has to be a pooled one, or the lookup throws.
        if (busyObjects[template].Remove(instance))
            poolAbleObjects[template].Add(instance);
        // Happens even to an instance that wasn't busy.
        PutAside(instance);
    }

    public void ReleasePooledObject(SceneObject instance)
    {
        // Without its template, the instance is looked for among the busy copies of each one.
        foreach (var (template, busy) in busyObjects)
        {
            if (busy.Remove(instance))
                poolAbleObjects[template].Add(instance);
        }
        PutAside(instance);
    }

    protected override void OnEnabled()
    {
        foreach (var template in modelsPooled)
        {
            // Being enabled again, or a template listed twice, doesn't fill a pool anew or lose
            // track of its busy copies.
            if (poolAbleObjects.ContainsKey(template))
                continue;
            (poolAbleObjects[template], busyObjects[template]) = ([], []);
            for (var i = 0; i < startSize; i++)
            {
                var copy = template.Instantiate(Transform);
                copy.Active = false;
                poolAbleObjects[template].Add(copy);
            }
        }
    }

    private void PutAside(SceneObject instance)
    {
        instance.Active = false;
        instance.Transform.SetParent(Transform, keepWorld: false);
        instance.Transform.LocalPosition = Vector3.Zero;
    }
}

public interface IPoolableObject
{
    /// <summary>Forgets what it was used for.</summary>
    void Restart();
}

/// <summary>Nothing was given back to a pool.</summary>
public sealed class GenericPoolerArgumentException(string message) : ArgumentException(message);
