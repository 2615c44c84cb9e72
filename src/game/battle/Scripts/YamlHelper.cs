/*
 * Creates an object of a given type and fills its public fields and properties from texts by name;
 * SkillCastHelper makes its script commands this way. The reflection for a type is done once, in a
 * Plan that is kept, and Convert turns each text into the member's type.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace K7.BattleSystem.Utility;

/// <summary>Makes an object of texts.</summary>
public static class YamlHelper
{
    private static readonly ConcurrentDictionary<Type, Plan> plans = [];

    /// <summary>What isn't named, or has no text, stays as the constructor made it.</summary>
    public static object Assign(Type type, IReadOnlyDictionary<string, string> objDic)
    {
        var plan = plans.GetOrAdd(type, static type => new(type));
        var made = plan.Create();
        // Goes by the type's members, so names in the dictionary that no member bears are ignored.
        foreach (var (name, set) in plan.Members)
        {
            if (objDic.TryGetValue(name, out var text) && !string.IsNullOrEmpty(text))
                set(made, text);
        }
        return made;
    }

    private sealed class Plan
    {
        public readonly Func<object> Create;
        public readonly List<(string Name, Action<object, string> Set)> Members = [];

        public Plan(Type type)
        {
            // Types need a public constructor without parameters.
            var constructor = type.GetConstructor([]) ?? throw new MissingMethodException(type.Name, ".ctor");
            var invoker = ConstructorInvoker.Create(constructor);
            Create = invoker.Invoke;
            foreach (var field in type.GetFields())
                Members.Add((field.Name, (target, text) => field.SetValue(target, Convert(text, field.FieldType))));
            foreach (var property in type.GetProperties())
            {
                // Properties without a public setter can't be filled and are passed over.
                if (property.SetMethod is not { IsPublic: true } setter)
                    continue;
                var set = MethodInvoker.Create(setter);
                Members.Add((property.Name, (target, text) => set.Invoke(target, Convert(text, property.PropertyType))));
            }
        }
    }

    private static object Convert(string text, Type type)
    {
        // ChangeType can't convert to a nullable type, so "5" for an int? is converted as an int.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // For a bool, any text but these is false and raises no error. Enum names must match in
        // case; numbers are read alike in every culture.
        return type == typeof(string) ? text
            : type == typeof(bool) ? text is "1" or "on" || text.Equals("true", StringComparison.OrdinalIgnoreCase)
            : type.IsEnum ? Enum.Parse(type, text)
            : System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }
}
