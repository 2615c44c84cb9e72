using System.Collections.Concurrent;
using System.Linq.Expressions;

namespace MLib;

/// <summary>Makes objects with constructors that are compiled at their first use, for any thread.</summary>
public sealed class FastActivatorG
{
    private sealed record Constructor(Type[] Parameters, Func<object?[], object> Make);

    private readonly ConcurrentDictionary<Type, Constructor[]> constructors = [];

    /// <param name="args">Their types choose the constructor, so none may be null.</param>
    public object Create(Type type, params object[] args) => GetActivator(type, args)(args);
    public T Create<T>(params object[] args) => (T)Create(typeof(T), args);

    public Func<object?[], object> GetActivator(Type type, params object[] args) =>
        GetActivatorByParamTypes(type, Array.ConvertAll(args, one => one.GetType()));

    /// <summary>Fails when the type has no such public constructor.</summary>
    public Func<object?[], object> GetActivatorByParamTypes(Type type, params Type[] typeArray)
    {
        if (Find(type, typeArray) is { } known)
            return known;
        lock (constructors)
        {
            if (Find(type, typeArray) is { } made)
                return made;
            var make = Compile(type, typeArray);
            constructors[type] = [.. constructors.GetValueOrDefault(type, []), new([.. typeArray], make)];
            return make;
        }
    }

    private Func<object?[], object>? Find(Type type, Type[] parameters)
    {
        if (constructors.TryGetValue(type, out var known))
            foreach (var one in known)
                if (one.Parameters.AsSpan().SequenceEqual(parameters))
                    return one.Make;
        return null;
    }

    private static Func<object?[], object> Compile(Type type, Type[] given)
    {
        var constructor = type.GetConstructor(given) ?? throw new MissingMethodException(
            $"{type.GetSourceName()}({string.Join(", ", given.Select(one => one.GetSourceName()))})");
        var args = Expression.Parameter(typeof(object[]), "args_");
        // The constructor may take wider types than those given.
        var arguments = constructor.GetParameters().Select((parameter, i) => Expression.Convert(
            Expression.Convert(Expression.ArrayIndex(args, Expression.Constant(i)), given[i]), parameter.ParameterType));
        var made = Expression.Convert(Expression.New(constructor, arguments), typeof(object));
        return Expression.Lambda<Func<object?[], object>>(made, args).Compile();
    }
}
