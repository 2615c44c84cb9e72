using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>
/// Behaviour on a <see cref="SceneObject"/>. The engine calls the On… methods on the world's thread; what one of them
/// throws goes to the <see cref="EngineConsole"/> and ends that call alone.
/// </summary>
public abstract class Component : EngineObject
{
    private SceneObject? owner;
    private bool enabled = true;
    internal List<Routine>? Routines;
    internal List<EventBinding>? BoundEvents;
    internal bool Awoken, Started, Running, Listed;
    internal readonly Callbacks Has;

    protected Component() => Has = CallbackTable.Of(GetType());

    /// <summary>The object that carries this.</summary>
    public SceneObject Owner => owner ?? throw new InvalidOperationException(
        $"{GetType().Name} isn't on an object yet: its constructor runs before, use OnWake");

    public Transform Transform => Owner.Transform;

    /// <summary>The owner's rectangle on a canvas.</summary>
    public RectTransform Rect => Owner.Rect;

    public World World => Owner.World;
    protected GameTime Time => World.Time;
    protected Input Input => World.Input;
    protected Scenes Scenes => World.Scenes;

    /// <summary>A component is called by its object's name.</summary>
    [NotAuthored]
    public override string Name
    {
        get => owner?.Name ?? "";
        set => Owner.Name = value;
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Enabled, and the object and all above it are active.</summary>
    public bool IsActive => enabled && !Destroyed && owner is { ActiveInHierarchy: true };

    public T? Get<T>() where T : class => Owner.Get<T>();
    public T? GetBelow<T>(bool includeInactive = false) where T : class => Owner.GetBelow<T>(includeInactive);

    /// <summary>Once, as soon as the object is active: inside the call that added, activated, copied or loaded it. All authored fields are set.</summary>
    protected internal virtual void OnWake() { }

    /// <summary>Each time this becomes active.</summary>
    protected internal virtual void OnEnabled() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>Once, before the first <see cref="OnUpdate"/>, never inside the call that made the object. May be <c>async void</c>.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnFixedStep() { }

    /// <summary>Draws over everything else, for tools and plain messages.</summary>
    protected internal virtual void OnDrawImmediate(ImmediateGui gui) { }

    /// <summary>Only for components that were awake.</summary>
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnAppFocus(bool focused) { }
    protected internal virtual void OnAppPause(bool paused) { }
    protected internal virtual void OnAppQuit() { }

    /// <summary>
    /// Runs <paramref name="steps"/> up to its first yield now, then once a frame, until it ends, is stopped or this
    /// component is destroyed or its object deactivated. See <see cref="Routine"/> for what it may yield.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => World.Waits.Start(this, steps);

    public void StopRoutines()
    {
        if (Routines is null)
            return;
        foreach (var routine in Routines.ToArray())
            routine.Stop();
    }

    internal void Attach(SceneObject to) => owner = to;

    /// <summary>Brings the callbacks in line with what is active now.</summary>
    internal void Refresh()
    {
        if (owner?.LivingWorld is not { } world)
            return;
        var objectActive = !Destroyed && owner.ActiveInHierarchy;
        if (objectActive && !Awoken)
        {
            Awoken = true;
            world.Call(this, static c => c.OnWake());
            // Waking may have switched it off or destroyed it.
            objectActive = !Destroyed && owner.ActiveInHierarchy;
        }
        if (!objectActive && Awoken)
            StopRoutines();

        var running = objectActive && enabled;
        if (running == Running)
            return;
        Running = running;
        if (running)
        {
            world.Call(this, static c => c.OnEnabled());
            if (Running)
                world.Add(this);
        }
        else
        {
            world.Call(this, static c => c.OnDisabled());
        }
    }
}

/// <summary>
/// A method that authors hung on an event of a component, or of a record within it. It is remembered beside the event, which
/// code changes as it likes: a copy gets the authors' methods, on its own components, and nothing else.
/// </summary>
internal sealed record EventBinding(object Owner, int Member, Component Target, MethodInfo Method)
{
    /// <summary>Gives the events of a component their methods; several of one event are called in their order.</summary>
    public static void Apply(Component component, List<EventBinding> bindings)
    {
        component.BoundEvents = bindings;
        foreach (var one in bindings.GroupBy(binding => (binding.Owner, binding.Member)))
        {
            var member = AuthoredClass.Of(one.Key.Owner.GetType()).Members[one.Key.Member];
            member.Set(one.Key.Owner, Delegate.Combine([.. one.Select(binding => binding.Method.CreateDelegate(member.Type, binding.Target))]));
        }
    }
}
