using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace K7.GameMap;

/// <summary>Something of a script that the game holds on to.</summary>
public class LuaReference : IDisposable
{
    private int place;

    internal LuaReference(LuaHost host, int place) => (Host, this.place) = (host, place);

    // Scripts run on one thread, so the host lets go of it there.
    ~LuaReference() => Release();

    internal int Place => place;

    internal LuaHost Host { get; }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    private void Release()
    {
        if (Interlocked.Exchange(ref place, 0) is > 0 and var held)
            Host.LetGo(held);
    }
}

/// <summary>A table of a script.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaHost host, int place) : base(host, place)
    {
    }

    /// <summary>Null when there is nothing. Metamethods aren't asked.</summary>
    public object? this[object key]
    {
        get => Host.Get(this, key);
        set => Host.Set(this, key, value);
    }
}

/// <summary>A function of a script. The game calls it as a delegate.</summary>
internal sealed class LuaFunction(LuaHost host, int place) : LuaReference(host, place)
{
    private static readonly ConcurrentDictionary<Type, Func<LuaFunction, Delegate>?> makers = [];
    private static readonly MethodInfo tell = typeof(LuaFunction).GetMethod(nameof(Tell))!, answer = typeof(LuaFunction).GetMethod(nameof(Answer))!;

    private int isPosted;

    /// <summary>Nothing when the script's environment is gone.</summary>
    /// <exception cref="ScriptError">It failed.</exception>
    public object?[] Call(params object?[] arguments) => Host.Call(this, arguments);

    /// <summary>Battles call from threads of their own, where no script may run: it runs soon, and once for all calls until then.</summary>
    public void Tell(object?[] arguments)
    {
        if (!Host.IsElsewhere)
            Run(arguments);
        else if (Interlocked.Exchange(ref isPosted, 1) == 0)
            Host.Post(() =>
            {
                isPosted = 0;
                Run(arguments);
            });
    }

    /// <exception cref="InvalidOperationException">Another thread asks.</exception>
    public T? Answer<T>(object?[] arguments) => Call(arguments) is [{ } first, ..] && HostValues.TryConvert(first, typeof(T), out var value, out _) ? (T?)value : default;

    /// <summary>Null for delegates that take something by reference.</summary>
    public Delegate? As(Type type) => makers.GetOrAdd(type, Maker)?.Invoke(this);

    private void Run(object?[] arguments)
    {
        try
        {
            Call(arguments);
        }
        catch (ScriptError e) when (!Host.IsRunning)
        {
            // Else a script has made the game call, and hears of it.
            LuaExecutor.Report(e, isLate: true);
        }
    }

    private static Func<LuaFunction, Delegate>? Maker(Type type)
    {
        var invoke = type.GetMethod("Invoke")!;
        if (invoke.ReturnType.IsByRef || invoke.GetParameters().Any(parameter => parameter.ParameterType is { IsByRef: true } or { IsByRefLike: true }))
            return null;
        var function = Expression.Parameter(typeof(LuaFunction));
        var parameters = invoke.GetParameters().Select(parameter => Expression.Parameter(parameter.ParameterType)).ToArray();
        var arguments = Expression.NewArrayInit(typeof(object), parameters.Select(parameter => Expression.Convert(parameter, typeof(object))));
        var body = Expression.Call(function, invoke.ReturnType == typeof(void) ? tell : answer.MakeGenericMethod(invoke.ReturnType), arguments);
        return Expression.Lambda<Func<LuaFunction, Delegate>>(Expression.Lambda(type, body, parameters), function).Compile();
    }
}
