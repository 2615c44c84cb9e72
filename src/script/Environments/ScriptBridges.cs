using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using KXFrameWork.SPojo;
using RV58.Bean;
using RV58.Server.Shared;

namespace K7.GameMap;

/// <summary>
/// The classes whose static operations scripts call, by their names, and whose objects they may look into. A library adds its own
/// when it is linked.
/// </summary>
public static class ScriptBridges
{
    private static readonly List<Type> bridges = [typeof(LuaExecutor), typeof(LuaContext)];

    // The player's data, the game's rows, and numbers.
    private static readonly HashSet<Assembly> data = [typeof(GameData).Assembly, typeof(GameCardType).Assembly, typeof(Vector3).Assembly];

    // What operations take and give, and what scripts are handed by name.
    private static readonly ConcurrentDictionary<Type, bool> named =
        new([new(typeof(LuaContext), true), new(typeof(Component), true), new(typeof(EngineObject), true), new(typeof(Transform), true)]);

    private static readonly HashSet<Type> closed = [];

    public static IReadOnlyList<Type> All => bridges;

    /// <summary>Environments that exist already don't get it.</summary>
    /// <param name="bridge">Scripts may look into all that its operations name.</param>
    public static void Add(Type bridge)
    {
        if (bridges.Contains(bridge))
            return;
        bridges.Add(bridge);
        foreach (var operation in bridge.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
            foreach (var type in operation.GetParameters().Select(parameter => parameter.ParameterType).Append(operation.ReturnType))
                foreach (var part in type.IsGenericType ? type.GetGenericArguments() : [type])
                    Open(part);
    }

    /// <summary>Scripts may look into all objects of a library, except those of some types that reach further than the game's world.</summary>
    public static void Open(Assembly library, params ReadOnlySpan<Type> except)
    {
        data.Add(library);
        closed.UnionWith(except.ToArray());
        HostMembers.Forget();
    }

    /// <summary>Scripts may look into objects of a type.</summary>
    internal static void Open(Type type)
    {
        if (named.TryAdd(type, true))
            HostMembers.Forget();
    }

    /// <summary>Whether scripts see it. Some members of collections take any amount of memory at once.</summary>
    internal static bool IsOpen(MemberInfo member) =>
        IsOpen(member.DeclaringType!) && member.Name is not ("Capacity" or "set_Capacity" or "EnsureCapacity" or "AddRange" or "InsertRange");

    /// <summary>Whether scripts may hold an object, if only to hand it back to an operation.</summary>
    internal static bool MayHold(object value) => value.GetType() is var type && (!IsOfPlatform(type) || type.IsArray || IsOpen(type));

    // Files, processes, threads and types are never open, whoever hands them out.
    private static bool IsOpen(Type type) => IsOfPlatform(type)
        ? type == typeof(Array) || type == typeof(DateTime) || type == typeof(TimeSpan) || type.Namespace is "System.Linq" ||
          type.Namespace!.StartsWith("System.Collections", StringComparison.Ordinal)
        : !closed.Contains(type) && (data.Contains(type.Assembly) || named.ContainsKey(type) || type.IsAssignableTo(typeof(IEnumerable)) || type.IsAssignableTo(typeof(SaveableDictionary)));

    private static bool IsOfPlatform(Type type) =>
        type.Assembly == typeof(object).Assembly || type.Assembly.GetName().Name is { } name && (name.StartsWith("System.", StringComparison.Ordinal) || name.StartsWith("Microsoft.", StringComparison.Ordinal));
}
