using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// The program's services that are more than one implementation behind a slot: named ones, new ones for each resolve, ones
/// known only by their type at run time. A service in a slot (<see cref="Solo{T}"/>) is found here too, and first.
/// </summary>
public static class Container
{
    private static readonly InterlockedFlag autoBooted = new();
    private static readonly InterlockedFlag warnedNoAutoBoot = new();

    /// <summary>Whoever resolves what is missing gets null; when this is off, an exception.</summary>
    public static bool HideResolveException { get; set; } = true;

    /// <summary>The first use may start the boot.</summary>
    public static bool AutoBoot { get; set; }

    /// <summary>Whether TryResolve tells of what is missing, where the caller doesn't say.</summary>
    public static bool WarnTryResolveFail { get; set; }

    /// <summary>What holds the services; the boot installs it.</summary>
    public static IContainer? Locator { get; internal set; }

    public static IContainer? I => Locator;
    public static bool Inited => Locator is not null || autoBooted.Value;

    /// <summary>A line for each registration, see <see cref="ContanierDumper"/>.</summary>
    public static string[] Registed => Locator!.Registed;

    /// <summary>True when there is a container, after a boot if that is allowed.</summary>
    public static bool TryInitIf()
    {
        if (Locator is not null)
            return true;
        if (!AutoBoot && !autoBooted.Value)
        {
            Mini.ThrowIfFalse(HideResolveException, "MW程序编写错误：Container没有被初始化，没有设置AutoBoot");
            if (warnedNoAutoBoot.TrySetFlag())
                Mini.Warn("Container没有被初始化，没有自动设AutoBoot\r\n{0}", new StackTrace(fNeedFileInfo: true));
            return false;
        }
        if (autoBooted.TrySetFlag())
        {
            Mini.Warn("Container自动Boot");
            Mini.ShowFullStackTrace(true);
        }
        BootLoader.Toucher.Do("Container");
        Mini.ThrowIfTrue(Locator is null, "MW程序编写错误，BootLoader后无法找到Container");
        return true;
    }

    public static IContainer? NewEmptyContainer(string name) => TryInitIf() ? Locator!.NewEmptyContainer(name) : null;

    public static void Register<T, TAs>() where T : class, TAs, new() where TAs : class
    {
        WarnIfNeedless<TAs>(typeof(T));
        Register<TAs>(New<T>.Make);
    }

    public static void Register<TAs>(Func<TAs?> factory) where TAs : class
    {
        WarnIfNeedless<TAs>(typeof(TAs));
        Register<TAs>(_ => factory(), ReuseScope.Container, null);
    }

    public static IContainer? Register<T>(
        Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (scope == ReuseScope.Container)
            WarnIfNeedless<T>(typeof(T));
        if (!TryInitIf())
            return null;
        ContainerDebug.Registering(typeof(T), null);
        return Locator!.Register(factory, scope, initializer);
    }

    /// <param name="name">Null registers the T that has no name.</param>
    public static IContainer? Register<T>(
        string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (!TryInitIf())
            return null;
        ContainerDebug.Registering(typeof(T), name);
        return Locator!.Register(name, factory, scope, initializer);
    }

    // The same for a type that is known only at run time.

    public static IContainer? RegisterG(Type type, Func<object?> factory) => RegisterG(null, type, factory);

    public static IContainer? RegisterG(
        string? name, Type type, Func<object?> factory, ReuseScope scope = ReuseScope.Container)
    {
        Func<string?, Func<IContainer, object?>, ReuseScope, Action<IContainer, object>?, IContainer?> register = RegisterInner;
        return (IContainer?)ContainerAotHelpers.CallAs(
            type, register, name, ContainerAotHelpers.CreateFuncG(type, factory), scope, null);
    }

    public static IContainer? RegisterInner<T>(
        string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (scope == ReuseScope.Container)
            WarnIfNeedless<T>(typeof(T));
        return Register(name, factory, scope, initializer);
    }

    // Services say themselves what they need; the container that the program shares doesn't guess.

    public static IContainer RegisterAutoWired<T>(ReuseScope scope, Action<IContainer, T>? initializer) =>
        throw new Exception("Container.RegisterAutoWired 暂时禁用，请勿使用。");

    public static IContainer RegisterAutoWiredAs<T, TAs>(ReuseScope scope, Action<IContainer, TAs>? initializer) =>
        throw new Exception("Container.RegisterAutoWiredAse暂时禁用，请勿使用。");

    public static IContainer AutoWire(object instance) => throw new Exception("Container.AutoWire暂时禁用，请勿使用。");

    private static void WarnIfNeedless<TAs>(Type named)
    {
        if (typeof(IFreeNewSingleton).IsAssignableFrom(typeof(TAs)))
            Mini.Warn("{0}可以不注册", named);
    }

    /// <summary>What is missing is null or an exception, see <see cref="HideResolveException"/>.</summary>
    public static T? Resolve<T>() where T : class
    {
        if (Solo<T>.One is { } bound)
            return bound;
        if (!TryInitIf())
            return null;
        return HideResolveException ? TryResolve<T>() : Locator!.Resolve<T>();
    }

    /// <inheritdoc cref="Resolve{T}()"/>
    public static T? Resolve<T>(string name) where T : class
    {
        if (!TryInitIf())
            return null;
        return HideResolveException ? TryResolveNamed<T>(name) : Locator!.ResolveNamed<T>(name);
    }

    public static object? Resolve(Type type) =>
        TryInitIf() ? ContainerAotHelpers.CallAs(type, (Func<object?>)Resolve<object>) : null;

    public static object? Resolve(Type type, string name) =>
        ContainerAotHelpers.CallAs(type, (Func<string, object?>)Resolve<object>, name);

    // These never throw for what is missing or can't be made.

    public static T? TryResolve<T>() where T : class => TryResolve<T>(WarnTryResolveFail);

    public static T? TryResolve<T>(bool warn) where T : class
    {
        if (Solo<T>.One is { } bound)
            return bound;
        return TryInitIf() ? Try(Locator!.TryResolve<T>, typeof(T).Name, warn) : null;
    }

    public static bool TryResolve<T>([NotNullWhen(true)] out T? t) where T : class => TryResolve(out t, WarnTryResolveFail);

    public static bool TryResolve<T>([NotNullWhen(true)] out T? t, bool warn) where T : class =>
        (t = TryResolve<T>(warn)) is not null;

    public static T? TryResolveNamed<T>(string name) where T : class => TryResolveNamed<T>(name, WarnTryResolveFail);

    public static T? TryResolveNamed<T>(string name, bool warn) where T : class =>
        TryInitIf() ? Try(() => Locator!.ResolveNamed<T>(name), typeof(T).Name + "#" + name, warn) : null;

    public static bool TryResolveNamed<T>(string name, [NotNullWhen(true)] out T? t) where T : class =>
        TryResolveNamed(name, out t, WarnTryResolveFail);

    public static bool TryResolveNamed<T>(string name, [NotNullWhen(true)] out T? t, bool warn) where T : class =>
        (t = TryResolveNamed<T>(name, warn)) is not null;

    /// <summary>What a log line adds about a failed resolve: nothing when the service is just missing.</summary>
    public static string SimpleExMsg(Exception exception) =>
        exception.Message.StartsWithG("Required dependency of type") && exception.Message.EndsWithG("could not be resolved.")
            ? ""
            : ": " + exception.Message;

    private static T? Try<T>(Func<T?> resolve, string what, bool warn) where T : class
    {
        var reason = "";
        try
        {
            if (resolve() is { } found)
                return found;
        }
        catch (Exception e)
        {
            reason = SimpleExMsg(e);
        }
        if (warn)
            Mini.Warn("没有注册 " + what + reason);
        return null;
    }
}

public enum ReuseScope
{
    /// <summary>One object for the whole container, made at the first resolve.</summary>
    Container,

    /// <summary>A new object for each resolve.</summary>
    None,
}

/// <summary>The last boot step: writes down what is registered in the container.</summary>
[KXInitOnBoot(9999)]
public static class ContanierDumper
{
    public static bool Enable_Do() => KXRuntimeOptions.Has("Dump_ContainerInfo", false);

    [KXAutoInvokeMethod]
    public static void Do()
    {
        var file = PlatformAware.InTemp("Container.txt").CreateDirForFile();
        File.WriteAllLines(file, Container.Registed);
        Mini.Success("Container信息存入[{0}]", file);
    }
}

public static class ContainerDebug
{
    /// <summary>Gets a line for each service that is registered.</summary>
    public static Action<string>? DebugOutputAction { get; set; }

    internal static void Registering(Type type, string? name) => DebugOutputAction?.Invoke("注册 {0}{1}".f(
        type.ToString().Replace("KXFrameWork.Interface.IOC", "*", StringComparison.Ordinal), name is null ? "" : " #" + name));
}
