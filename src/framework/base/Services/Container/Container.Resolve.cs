using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.Common;

public static partial class Container
{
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
