using System.Collections.Concurrent;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>Installs the program's container, and makes others.</summary>
[KXInitOnBoot(128)]
public static class ContainerImpl
{
    [KXAutoInvokeMethod]
    public static void ColdBind()
    {
        Mini.ThrowIfFalse(Container.Locator is null, "Container.Locator 已经被设置过了：{0}", Container.Locator?.GetType());
        Container.Locator = CreateContainer("KX");
    }

    public static IContainer CreateContainer(string name) => new ContainerImplInner(name);
}

/// <summary>A container, for any thread. Two threads that need the same service get one object.</summary>
public sealed class ContainerImplInner(string name) : IContainer
{
    private static readonly bool keepsLines =
        KXRuntimeOptions.Has("Container_RegisteredHash", false) || KXRuntimeOptions.Has("Dump_ContainerInfo", false);

    private readonly ConcurrentDictionary<(Type Type, string? Name), Service> services = [];
    private readonly List<string> lines = [];

    public string Name => name;

    public string[] Registed
    {
        get
        {
            lock (lines)
                return [.. lines];
        }
    }

    IContainer IContainer.NewEmptyContainer(string name) => new ContainerImplInner(name);

    public IContainer Register<T>(Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer)
        where T : class =>
        Add($"{typeof(T).Name}.{scope}", null, factory, scope, initializer);

    public IContainer Register<T>(
        string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class =>
        name is null
            ? Register(factory, scope, initializer)
            : Add($"{typeof(T).Name} {scope} {name}", name, factory, scope, initializer);

    public IContainer RegisterAutoWired<T>(ReuseScope scope, Action<IContainer, T>? initializer) where T : class =>
        RegisterAutoWiredAs<T, T>(scope, initializer);

    public IContainer RegisterAutoWiredAs<T, TAs>(ReuseScope scope, Action<IContainer, TAs>? initializer)
        where T : class, TAs where TAs : class =>
        Add($"{typeof(TAs).Name} {scope}", null, _ => (TAs)Construct(typeof(T)), scope, initializer);

    public T? TryResolve<T>() where T : class => (T?)Find(typeof(T), null)?.Get();
    public T? TryResolveNamed<T>(string name) where T : class => (T?)Find(typeof(T), name)?.Get();

    public T? Resolve<T>() where T : class => (T?)Need(typeof(T)).Get();

    public T? ResolveNamed<T>(string name) where T : class =>
        (T?)(Find(typeof(T), name) ?? throw new KeyNotFoundException(
            $"Required dependency of type {typeof(T)} named '{name}' could not be resolved.")).Get();

    public IContainer AutoWire(object instance)
    {
        foreach (var property in instance.GetType().GetProperties())
            if (property.GetSetMethod() is not null && Find(property.PropertyType, null) is { } service)
                property.SetValue(instance, service.Get());
        return this;
    }

    private ContainerImplInner Add<T>(
        string line, string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer)
        where T : class
    {
        if (keepsLines)
            lock (lines)
                if (!lines.Contains(line))
                    lines.Add(line);
        services[(typeof(T), name)] = new(scope, () =>
        {
            var made = factory(this);
            if (made is not null)
                initializer?.Invoke(this, made);
            return made;
        });
        return this;
    }

    private Service? Find(Type type, string? name) => services.GetValueOrDefault((type, name));

    private Service Need(Type type) =>
        Find(type, null) ?? throw new KeyNotFoundException($"Required dependency of type {type} could not be resolved.");

    /// <summary>With the constructor that takes most.</summary>
    private object Construct(Type type)
    {
        var constructor = type.GetConstructors().MaxBy(one => one.GetParameters().Length)
            ?? throw new MissingMethodException($"{type}没有公开的构造函数");
        var arguments = constructor.GetParameters().Select(one => Need(one.ParameterType).Get()).ToArray();
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private sealed class Service(ReuseScope scope, Func<object?> make)
    {
        private readonly object syncObj = new();
        private volatile object? shared;
        private bool making;

        public object? Get()
        {
            if (scope == ReuseScope.None)
                return make();
            if (shared is { } known)
                return known;
            lock (syncObj)
            {
                Mini.ThrowIfTrue(making, "程序编写错误：服务的创建过程需要服务自己");
                making = true;
                try { return shared ??= make(); }
                finally { making = false; }
            }
        }
    }
}

/// <summary>Brings objects and factories of unknown type to the types that the container works with.</summary>
public static class ContainerAotHelpers
{
    public static T? Cast<T>(object? o) where T : class => (T?)o;
    public static object? CastG(object? o, Type type) => CallAs(type, (Func<object?, object?>)Cast<object>, o);

    public static Func<IContainer, T?> CreateFunc<T>(Func<IContainer, object?> func) where T : class =>
        container => Cast<T>(func(container));

    public static Func<IContainer, T?> CreateFuncEasy<T>(Func<object?> func) where T : class => _ => Cast<T>(func());

    /// <summary>A <see cref="CreateFunc"/> of that type.</summary>
    public static object CreateFuncG(Type type, Func<IContainer, object?> func) =>
        CallAs(type, (Func<Func<IContainer, object?>, object>)CreateFunc<object>, func)!;

    /// <summary>A <see cref="CreateFuncEasy"/> of that type.</summary>
    public static object CreateFuncG(Type type, Func<object?> func) =>
        CallAs(type, (Func<Func<object?>, object>)CreateFuncEasy<object>, func)!;

    /// <summary>Calls a static method that has one type parameter with that type.</summary>
    /// <param name="method">The method, with any other type.</param>
    internal static object? CallAs(Type type, Delegate method, params object?[] args) =>
        method.Method.GetGenericMethodDefinition().MakeGenericMethod(type)
            .Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);
}
