namespace KXFrameWork.Interface.IOC;

/// <summary>
/// Services by type, and by name where a type has several. Registering anew replaces what was there. Registering returns
/// the container itself.
/// </summary>
public interface IContainer
{
    /// <summary>One of the same kind that shares nothing with this one.</summary>
    IContainer NewEmptyContainer(string name);

    /// <param name="initializer">Gets each new object before anyone else.</param>
    IContainer Register<T>(Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class;

    /// <inheritdoc cref="Register{T}(Func{IContainer, T}, ReuseScope, Action{IContainer, T})"/>
    IContainer Register<T>(string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer)
        where T : class;

    /// <summary>The container makes the T itself, with services for the constructor's parameters.</summary>
    IContainer RegisterAutoWired<T>(ReuseScope scope, Action<IContainer, T>? initializer) where T : class;

    /// <inheritdoc cref="RegisterAutoWired{T}"/>
    IContainer RegisterAutoWiredAs<T, TAs>(ReuseScope scope, Action<IContainer, TAs>? initializer)
        where T : class, TAs where TAs : class;

    /// <summary>Null when the service is missing.</summary>
    T? TryResolve<T>() where T : class;

    /// <summary>Throws when the service is missing.</summary>
    T? Resolve<T>() where T : class;

    T? ResolveNamed<T>(string name) where T : class;
    T? TryResolveNamed<T>(string name) where T : class;

    /// <summary>Fills the public properties of an object that the container has services for.</summary>
    IContainer AutoWire(object instance);

    /// <summary>A line for each registration, if the program asked for them with an option.</summary>
    string[] Registed { get; }
}
