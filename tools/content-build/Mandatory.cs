using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using Engine;

namespace ContentBuild;

/// <summary>
/// Whether authors must set a member: its type is a reference that may not be null, and no constructor gives it a value.
/// The constructors are read, not run, since some of them act.
/// </summary>
internal static class Mandatory
{
    private static readonly Dictionary<short, OpCode> codes = typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);
    private static readonly ConcurrentDictionary<(Type, MemberInfo), bool> known = [];
    private static readonly ConcurrentDictionary<Type, HashSet<string>> given = [];

    public static bool Is(Type type, AuthoredMember member) =>
        !member.Type.IsValueType && !member.IsEvent
        && known.GetOrAdd((type, member.Member), _ => !MayBeNull(member.Member) && !given.GetOrAdd(type, Given).Contains(member.Name));

    private static bool MayBeNull(MemberInfo member)
    {
        var context = new NullabilityInfoContext();
        var info = member is FieldInfo field ? context.Create(field) : context.Create((PropertyInfo)member);
        return info.ReadState != NullabilityState.NotNull;
    }

    /// <summary>The names of all members that the constructors of a class and its bases set to something.</summary>
    private static HashSet<string> Given(Type type)
    {
        var names = new HashSet<string>();
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
        {
            // A property that computes its value from others has nothing to miss.
            foreach (var property in at.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (at.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is null)
                    names.Add(property.Name);
            }
            foreach (var constructor in at.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                names.UnionWith(Given(constructor));
        }
        return names;
    }

    private static IEnumerable<string> Given(ConstructorInfo constructor)
    {
        var body = constructor.GetMethodBody()?.GetILAsByteArray() ?? [];
        var before = OpCodes.Nop;
        for (var at = 0; at < body.Length;)
        {
            var code = codes[body[at] == 0xFE ? (short)(0xFE00 | body[at + 1]) : body[at]];
            at += code.Size;
            if (before != OpCodes.Ldnull)
            {
                if (code == OpCodes.Stfld)
                    yield return NameOf(constructor.Module.ResolveField(BitConverter.ToInt32(body, at), constructor.DeclaringType!.GetGenericArguments(), null)!.Name);
                else if (code == OpCodes.Call || code == OpCodes.Callvirt)
                    yield return NameOf(constructor.Module.ResolveMethod(BitConverter.ToInt32(body, at), constructor.DeclaringType!.GetGenericArguments(), null)!.Name);
            }
            before = code;
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
    }

    /// <summary>The member behind a compiler's field or a setter.</summary>
    private static string NameOf(string name) =>
        name.StartsWith('<') ? name[1..name.IndexOf('>', StringComparison.Ordinal)]
        : name.StartsWith("set_", StringComparison.Ordinal) ? name["set_".Length..]
        : name;
}
