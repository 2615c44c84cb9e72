using System.Diagnostics;

namespace Engine;

/// <summary>
/// Everything that lives together: scenes, clock, input, systems. It moves only when <see cref="Step"/> is called, by a
/// window sixty times a second or by a test as often as it likes. All of it belongs to the thread that made it.
/// </summary>
public sealed class World : IDisposable
{
    [ThreadStatic] private static World? current;
    private static World? main;

    private readonly List<Component> starting = [];
    private readonly List<Component> running = [];
    private readonly Dictionary<Type, WorldSystem> systems = [];
    private readonly List<WorldSystem>[] stages = [.. Enum.GetValues<Stage>().Select(_ => new List<WorldSystem>())];
    private readonly SynchronizationContext? contextBefore = SynchronizationContext.Current;
    private float fixedTime;
    private bool isStarting;

    public World()
    {
        current = this;
        main = this;
        MainThread = new MainThread();
        SynchronizationContext.SetSynchronizationContext(MainThread);
        App = new App(this);
        Assets = new Assets(this);
        Scenes = new Scenes(this);
        Waits = new FrameWaits(this);
        Canvases = new Canvases(this);
        Layout = System<Layout>();
        System<Tidying>();
    }

    /// <summary>The world of this thread; on other threads the one that was made last.</summary>
    public static World Current => current ?? main
        ?? throw new InvalidOperationException("There is no world yet: make one with new World()");

    public static World? CurrentOrNull => current ?? main;

    public GameTime Time { get; } = new();
    public Screen Screen { get; } = new();
    public Input Input { get; } = new();
    public Preferences Preferences { get; set; } = new();
    public App App { get; }
    public Scenes Scenes { get; }
    public Assets Assets { get; }
    public MainThread MainThread { get; }
    internal FrameWaits Waits { get; }
    public Canvases Canvases { get; }
    internal Layout Layout { get; }

    /// <summary>The world's only <typeparamref name="T"/>, made when somebody first asks for it.</summary>
    public T System<T>() where T : WorldSystem, new() =>
        systems.TryGetValue(typeof(T), out var known) ? (T)known : (T)Open(new T());

    private WorldSystem Open(WorldSystem system)
    {
        system.World = this;
        systems.Add(system.GetType(), system);
        var stage = stages[(int)system.Stage];
        var at = stage.FindIndex(other => other.Order > system.Order);
        stage.Insert(at < 0 ? stage.Count : at, system);
        return system;
    }

    /// <summary>The world belongs to this thread from now on. Whoever had it before has to be done with it.</summary>
    public void Enter()
    {
        current = this;
        MainThread.Enter();
    }

    /// <summary>One whole frame. A window shows it before it ends, so that whoever waits for its end knows it was seen.</summary>
    public void Step(float seconds = 1 / 60f, Action? show = null)
    {
        Enter();
        Time.Advance(seconds);

        Input.BeginFrame();
        Run(Stage.Input);

        for (fixedTime += Time.Delta; fixedTime >= Time.FixedDelta; fixedTime -= Time.FixedDelta)
        {
            Each(Callbacks.FixedStep, static c => c.OnFixedStep());
            Waits.ResumeFixed();
            Run(Stage.Physics);
        }

        Start();
        Each(Callbacks.Update, static c => c.OnUpdate());
        Run(Stage.Update);

        Waits.Resume();
        Run(Stage.Waits);
        Run(Stage.Tweens);
        Run(Stage.Animation);

        Each(Callbacks.LateUpdate, static c => c.OnLateUpdate());
        Run(Stage.LateUpdate);
        Run(Stage.Cameras);
        Run(Stage.Layout);
        Run(Stage.Draw);
        show?.Invoke();

        Waits.ResumeAtEnd();
        Run(Stage.EndOfFrame);
        Scenes.BuryTheDead();
        running.RemoveAll(Unlist);
    }

    /// <summary>Steps until the task has ended and gives its result or throws its failure: for tools and tests.</summary>
    public T Complete<T>(Task<T> task, float seconds = 1 / 60f, int frames = 100_000)
    {
        Complete((Task)task, seconds, frames);
        return task.Result;
    }

    public void Complete(Task task, float seconds = 1 / 60f, int frames = 100_000)
    {
        var since = Stopwatch.GetTimestamp();
        for (; !task.IsCompleted; frames--)
        {
            // Work on other threads needs real time, not frames.
            if (frames < 0 && Stopwatch.GetElapsedTime(since).TotalSeconds > 10)
                throw new TimeoutException("The task didn't end within the given frames");
            Step(seconds);
            if (!task.IsCompleted)
                Thread.Sleep(frames < 0 ? 1 : 0);
        }
        task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        // What is ready to go on still finds everything.
        MainThread.Pump();
        Scenes.CloseAll();
        foreach (var system in systems.Values)
            system.Close();
        Assets.Close();
        if (SynchronizationContext.Current == MainThread)
            SynchronizationContext.SetSynchronizationContext(contextBefore);
        if (current == this)
            current = null;
        Interlocked.CompareExchange(ref main, null, this);
    }

    internal void Add(Component component)
    {
        // Whoever makes and destroys much within one frame needn't keep all of it until its end.
        if (!isStarting && starting.Count == starting.Capacity)
            starting.RemoveAll(static one => one.Destroyed);
        starting.Add(component);
    }

    internal void Call(Component component, Action<Component> callback)
    {
        try { callback(component); }
        catch (Exception e) { EngineConsole.Exception(e); }
    }

    /// <summary>Calls those that are in a scene and have the callback, inactive ones too.</summary>
    internal void Send(Callbacks callback, Action<Component> call)
    {
        foreach (var component in Scenes.All<Component>(includeInactive: true))
        {
            if (component.Awoken && (component.Has & callback) != 0)
                Call(component, call);
        }
    }

    /// <summary>The running components that have a callback for each frame, in the order in which they started.</summary>
    internal void Each(Callbacks callback, Action<Component> call)
    {
        for (var i = 0; i < running.Count; i++)
        {
            if (running[i] is { Running: true, Destroyed: false } component && (component.Has & callback) != 0)
                Call(component, call);
        }
    }

    private void Start()
    {
        isStarting = true;
        // What starts now may make others, which start in the same frame.
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (!component.Running || component.Destroyed)
                continue;
            if (!component.Started)
            {
                component.Started = true;
                Call(component, static c => c.OnStart());
            }
            if (!component.Listed && (component.Has & Callbacks.EachFrame) != 0)
            {
                component.Listed = true;
                running.Add(component);
            }
        }
        starting.Clear();
        isStarting = false;
    }

    private void Run(Stage stage)
    {
        var list = stages[(int)stage];
        for (var i = 0; i < list.Count; i++)
        {
            try { list[i].Step(); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
        MainThread.Pump();
    }

    private static bool Unlist(Component component)
    {
        if (component is { Running: true, Destroyed: false })
            return false;
        component.Listed = false;
        return true;
    }
}
