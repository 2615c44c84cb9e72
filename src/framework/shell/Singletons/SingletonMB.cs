namespace KXFrameWork.Common;

/// <summary>
/// A component of which there is one: found in a scene, or made when it is first asked for and then kept across scenes.
/// It is handed out as <typeparamref name="TAs"/>. Scene objects belong to the main thread, so the first read does too.
/// </summary>
[Engine.OwnContent]
public abstract class SingletonMB<T, TAs> : Engine.Component where T : SingletonMB<T, TAs>, TAs, new() where TAs : class
{
    private static readonly Lock gate = new();
    private static volatile T? instance;
    private static volatile bool destroyed;

    protected SingletonMB()
    {
        if (!instance.IsGone())
            throw new Exception($"程序编写错误，SingletonMB<{typeof(T)}>只可以通过.Instance来引用。");
    }

    public static TAs Instance => instance.Alive() ?? FindOrMake();
    public static TAs I => Instance;

    /// <summary>Null when nothing plays, for calls that may come while the program ends.</summary>
    public static TAs? SafeI => PlayStatusHelper.Playing ? Instance : null;

    /// <summary>Whether there was one that is destroyed; the next read of <see cref="Instance"/> makes another all the same.</summary>
    public static bool IsDestroy() => destroyed;

    protected override void OnDestroyed() => destroyed = true;

    private static T FindOrMake()
    {
        lock (gate)
        {
            if (instance.Alive() is { } living)
                return living;
            if (PlayStatusHelper.NotPlaying)
                throw new MWCodeBugException("MW程序编写错误，SingletonMB不能在编辑器下创建");
            var world = World.Current;
            if (world.Scenes.First<T>(includeInactive: true) is { } found)
                return instance = found;
            var home = new SceneObject($"(singleton) {typeof(T)}");
            world.Scenes.Keep(home);
            return instance = home.Add<T>();
        }
    }
}
