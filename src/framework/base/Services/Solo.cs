using System.Collections.Concurrent;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// The slot of a service that has one implementation: bound once, usually while linking, and read anywhere.
/// Nothing is ever unbound, so a test uses a type of its own.
/// </summary>
public static class Solo<T> where T : class
{
    internal static readonly object SyncObj = new();
    private static readonly bool autoCreate = typeof(ISoloAutoCreate).IsAssignableFrom(typeof(T));
    private static volatile T? one;
    private static volatile Func<T?>? factory;
    private static bool making;

    public static string Name => typeof(T).Name;

    /// <summary>
    /// The service; a bound factory makes it at the first read. Null while there is none: only what was found is
    /// remembered, so a later bind is seen.
    /// </summary>
    public static T? One => one ?? (factory is null && !autoCreate ? null : Build(Mini.EmptyObjects));

    /// <summary>Whether <see cref="One"/> has a service to give or to make. Asking this makes nothing.</summary>
    internal static bool IsBound => one is not null || factory is not null || autoCreate;

    public static T? I => One;
    public static bool Exists => One is not null;
    public static bool NotExists => One is null;

    /// <summary>As <see cref="One"/>, with arguments for the constructor of an <see cref="ISoloAutoCreate"/>.</summary>
    public static T? Build(object?[] args)
    {
        if (one is { } found)
            return found;
        lock (SyncObj)
        {
            // A service that asks for itself while it is being made finds an empty slot. Two that ask for each other find one, too, as
            // long as one thread makes both; two threads would wait for each other for ever. So constructors shouldn't ask.
            if (one is not null || making)
                return one;
            making = true;
            try
            {
                var made = factory is { } make ? make() : autoCreate ? Create(args) : null;
                one ??= made;
                SoloStatus<T>.Hot = one is not null;
                return one;
            }
            finally
            {
                making = false;
            }
        }
    }

    /// <summary>Binding the same object again does nothing, binding another one is a programming error.</summary>
    public static T? Bind(T? impl)
    {
        lock (SyncObj)
        {
            if (impl == one)
                return impl;
            ThrowIfBound();
            one = impl;
            SoloStatus<T>.Hot = true;
        }
        var implName = impl!.GetType().Name;
        if (DynamicLinker.LogSoloBindWarn && !typeof(IFreeNewSingleton).IsAssignableFrom(typeof(T)))
            Mini.Warn("[" + implName + "] 建议派生ISolo");
        if (DynamicLinker.LogSoloBindInfo)
            Mini.Info("Binded#{0:00}: [{1} > {2}]", DynamicLinker.NextBind(), Name, impl);
        DynamicLinker.SoloAdded(Name, implName);
        return impl;
    }

    /// <summary>Until the service is made, another factory replaces this one.</summary>
    /// <param name="implType">Names the implementation in logs.</param>
    public static void Bind(Func<T?>? newFactory, Type? implType)
    {
        lock (SyncObj)
        {
            if (newFactory == factory)
                return;
            ThrowIfBound();
            factory = newFactory;
        }
        var implName = implType?.Name ?? "NA";
        if (newFactory is not null && DynamicLinker.LogSoloBindInfo)
            Mini.Info("Binded#{0:00}: [{1}] @Factory[{2}]", DynamicLinker.NextBind(), Name, implName);
        DynamicLinker.SoloAdded(Name, implName);
    }

    public static void Bind<TC>() where TC : T, new() => Bind(static () => New<TC>.Make(), typeof(TC));

    public static void BindSingleton<TC>() where TC : KXSingleton<TC>, T, new() =>
        Bind(static () => KXSingleton<TC>.Instance, typeof(TC));

    public static void BindSingletonI<TC>() where TC : SingletonI<TC, T>, T, new() =>
        Bind(static () => SingletonI<TC, T>.Instance, typeof(TC));

    /// <param name="format">Gets the service's name as {0}.</param>
    public static void CheckAndThrow(string format)
    {
        if (NotExists)
            throw new Exception(LogText.Format(format, [typeof(T).GetSourceName()]));
    }

    private static void ThrowIfBound()
    {
        if (one is not null)
            throw new Exception($"程序编写错误: Solo<{typeof(T)}>重复Bind");
    }

    private static T Create(object?[] args)
    {
        if (typeof(T).GetConstructors().Length > 0)
            Mini.Warn($"[{typeof(T)}]有公开的构造函数，建议修改为protected或者private.");
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return (T)Activator.CreateInstance(typeof(T), any | BindingFlags.DoNotWrapExceptions, null, args, null)!;
    }
}

/// <summary>Binds a service to the singleton of its implementation.</summary>
public static class Solo<T, TC> where T : class where TC : SingletonI<TC, T>, T, new()
{
    public static void Bind() => Solo<T>.BindSingletonI<TC>();
}

/// <summary>As <see cref="Solo{T, TC}"/>, for an implementation that is a <see cref="KXSingleton{T}"/>.</summary>
public static class SoloS<T, TC> where T : class where TC : KXSingleton<TC>, T, new()
{
    public static void Bind() => Solo<T>.BindSingleton<TC>();
}

public static class SoloNoGeneric
{
    private static readonly ConcurrentDictionary<string, bool> reported = [];

    /// <summary>The service of a type known only at run time; null, and a log line the first time, when that fails.</summary>
    public static object? Get(Type t)
    {
        try
        {
            return typeof(Solo<>).MakeGenericType(t).GetProperty(nameof(Solo<object>.One))!
                .GetValue(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        catch (Exception e)
        {
            var text = $"无法创建Solo<{t}> [{e.Message}]";
            if (reported.TryAdd(text, true))
                DefaultLogger.One.Error(text);
            return null;
        }
    }
}

public static class SoloStatus<T>
{
    /// <summary>The slot has its service. Asking this makes nothing.</summary>
    public static bool Hot { get; set; }

    public static bool Cold => !Hot;
}

/// <summary>The last boot step: writes down which service has which implementation.</summary>
[KXInitOnBoot(9999)]
public static class SoloDumper
{
    public static bool Enable_Do() => DynamicLinker.SaveSoloList;

    [KXAutoInvokeMethod]
    public static void Do() => DynamicLinker.SaveSoloListIf();
}
