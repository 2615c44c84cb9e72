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

/// <summary>A component of which there is one, on an object whose name <typeparamref name="TName"/> tells. It outlives the scenes.</summary>
public abstract class NamedSingletonMBEx<TComponent, TResult, TName> : Engine.Component
    where TComponent : NamedSingletonMBEx<TComponent, TResult, TName>, TResult, new()
    where TResult : class
    where TName : IKXHasName, new()
{
    private static TComponent? instance;

    protected NamedSingletonMBEx()
    {
        if (!instance.IsGone())
            throw new Exception($"程序编写错误，NamedSingletonMBEx<{typeof(TComponent)}>只可以通过.Instance来引用。");
    }

    public static TResult Instance => instance.Alive() ?? (instance = KXUtilsEx.CreateAlwayMB<TComponent>(new TName().Name));
}

/// <summary>Handed out as the component itself.</summary>
public abstract class NamedSingletonMB<TComponent, TName> : NamedSingletonMBEx<TComponent, TComponent, TName>
    where TComponent : NamedSingletonMB<TComponent, TName>, new()
    where TName : IKXHasName, new();

/// <summary>
/// Authored settings of which there is one: the asset KXSingletons/Namespace/Class.asset among the built-in content, or
/// else a new one.
/// </summary>
public abstract class KXSingletonScriptable<T> : Asset where T : KXSingletonScriptable<T>, new()
{
    private static T? _Instance;

    public static T Instance => _Instance.Alive() ?? (_Instance = GetOrCreateAsset());

    public static T GetOrCreateAsset() =>
        World.Current.Assets.BuiltIn.Get<T>($"KXSingletons/{typeof(T).FullName!.Replace('.', '/')}.asset") ?? new T();
}

public sealed class PoolHolder : Engine.Component, IPoolHolder
{
    [NotAuthored]
    public object? State { get; set; }
}

public sealed class KnowPoolHolderTypes : SingletonI<KnowPoolHolderTypes, IKnowPoolHolderType>, IKnowPoolHolderType
{
    public Type PoolHolderType => typeof(PoolHolder);
}
