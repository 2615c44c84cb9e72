using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using K7.BattleSystem;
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
    private static readonly List<Type> bridges = [];

    // The player's data and the game's rows: scripts only read them.
    private static readonly HashSet<Assembly> data = [typeof(GameData).Assembly, typeof(GameCardType).Assembly];

    private static readonly HashSet<Assembly> open = [typeof(Vector3).Assembly];

    // What operations take and give, and what the game hands over by name; true for what was opened to be changed.
    private static readonly ConcurrentDictionary<Type, bool> named =
        new([new(typeof(Component), false), new(typeof(EngineObject), false), new(typeof(Transform), false)]);

    private static readonly HashSet<Type> closed = [];

    // How the names of members begin that change nothing.
    private static readonly string[] reading =
        ["get_", "Get", "Has", "Is", "Can", "Contains", "Find", "Exists", "IndexOf", "LastIndexOf", "TrueForAll", "ForEach", "MoveNext", "To", "Equals"];

    /// <summary>The one on which scripts act. It has threads of its own, which wait while a script looks at it.</summary>
    public static BattleInstance? Battle { get; set; }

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
        open.Add(library);
        closed.UnionWith(except.ToArray());
        HostMembers.Forget();
    }

    /// <summary>Scripts may look into objects of a type.</summary>
    /// <param name="isTheirs">They may change them, too.</param>
    public static void Open(Type type, bool isTheirs = false)
    {
        if (named.TryAdd(type, isTheirs) || isTheirs && named.TryUpdate(type, true, false))
            HostMembers.Forget();
    }

    /// <summary>Whether scripts see it.</summary>
    internal static bool IsOpen(MemberInfo member) =>
        member.DeclaringType is { } type && IsOpen(type) &&
        (member is not MethodInfo || MayChange(type) || Array.Exists(reading, verb => member.Name.StartsWith(verb, StringComparison.Ordinal)));

    /// <summary>Copies, what is on a map, and what was opened for it. On all else scripts act by operations alone.</summary>
    internal static bool MayChange(Type type) =>
        type.IsValueType || named.GetValueOrDefault(type) || type.IsAssignableTo(typeof(EngineObject)) || type.IsAssignableTo(typeof(Transform));

    /// <summary>Whether scripts may hold an object, if only to hand it back to an operation. What the player types may be his password.</summary>
    internal static bool MayHold(object value) =>
        value is not TextField && value.GetType() is var type && (!IsOfPlatform(type) || type.IsArray || IsOpen(type));

    private static bool IsCollection(Type type) => type.IsAssignableTo(typeof(IEnumerable)) || type.IsAssignableTo(typeof(SaveableDictionary));

    // Files, processes, threads and types are never open, whoever hands them out.
    private static bool IsOpen(Type type) => IsOfPlatform(type)
        ? type == typeof(Array) || type == typeof(DateTime) || type == typeof(TimeSpan) || type.Namespace is "System.Linq" ||
          type.Namespace!.StartsWith("System.Collections", StringComparison.Ordinal)
        : !closed.Contains(type) && (data.Contains(type.Assembly) || open.Contains(type.Assembly) || named.ContainsKey(type) || IsCollection(type));

    private static bool IsOfPlatform(Type type) =>
        type.Assembly == typeof(object).Assembly || type.Assembly.GetName().Name is { } name && (name.StartsWith("System.", StringComparison.Ordinal) || name.StartsWith("Microsoft.", StringComparison.Ordinal));
}
