using System.Reflection;

namespace K7.GameMap;

/// <summary>An operation of the game, with all that bear its name.</summary>
internal sealed class HostMethod(string name, MethodBase[] overloads, object? owner = null)
{
    /// <summary>What the game itself hands to scripts.</summary>
    public HostMethod(Delegate operation) : this(operation.Method.Name, [operation.Method], operation.Target)
    {
    }

    /// <param name="given">First the object, unless the operation needs none. What a script leaves out is nil.</param>
    public object? Invoke(object?[] given)
    {
        (MethodBase Method, object?[] Arguments, int Strain)? best = null;
        foreach (var method in overloads)
        {
            var own = method.IsStatic || method.IsConstructor || owner is not null ? 0 : 1;
            if (own == 1 && (given.Length == 0 || !method.DeclaringType!.IsInstanceOfType(given[0])))
                continue;
            if (TryFit(method.GetParameters(), given.AsSpan(own), out var strain) is { } arguments && (best is null || strain < best.Value.Strain))
                best = (method, arguments, strain);
        }
        if (best is not var (chosen, fitting, _))
            throw new ArgumentException($"{name} doesn't take ({string.Join(", ", given.Select(HostValues.Name))})");
        return chosen is ConstructorInfo constructor
            ? constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, fitting, null)
            : chosen.Invoke(owner ?? (chosen.IsStatic ? null : given[0]), BindingFlags.DoNotWrapExceptions, null, fitting, null);
    }

    /// <param name="strain">How far the values are from what is asked for.</param>
    private static object?[]? TryFit(ParameterInfo[] parameters, ReadOnlySpan<object?> given, out int strain)
    {
        strain = 0;
        if (given.Length > parameters.Length)
            return null;
        var arguments = new object?[parameters.Length];
        for (var i = 0; i < parameters.Length; i++)
        {
            var bent = 0;
            if (i >= given.Length && parameters[i].HasDefaultValue)
                arguments[i] = parameters[i].DefaultValue;
            else if (!HostValues.TryConvert(i < given.Length ? given[i] : null, parameters[i].ParameterType, out arguments[i], out bent))
                return null;
            strain += bent + (i < given.Length ? 0 : 1);
        }
        return arguments;
    }
}
