/*
 * Wraps another ISerHelperArgs and hands its answers on, but narrows the types and members it
 * yields by the Ignored and Without sets of the settings.
 */
using System.Reflection;

namespace Accessors;

/// <summary>The arguments of a class, as far as the settings leave them.</summary>
internal sealed class ChosenArgs(ISerHelperArgs all, Settings settings) : ISerHelperArgs
{
    public bool GenManulSealType => all.GenManulSealType;
    public string ClassTitle => all.ClassTitle;
    public bool GenWarmUp => all.GenWarmUp;
    public string? ExtraWarmupObjectsInterface => all.ExtraWarmupObjectsInterface;

    /// <summary>
    /// The caller's predicate is asked only about types that both ignore checks let through; null
    /// accepts them.
    /// </summary>
    public HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict) => all.GetAllBoostTypes(assembly, one =>
        !settings.Ignored.Contains(one.Namespace ?? "") && !settings.Ignored.Contains(one.FullName!) && (predict?.Invoke(one) ?? true));

    /// <summary>
    /// The key is the type's full name, a dot and the member: "A.B.C" drops C from type A.B.
    /// </summary>
    public List<MemberInfo> GetAllBoostMembers(Type type) =>
        [.. all.GetAllBoostMembers(type).Where(one => !settings.Without.Contains(type.FullName + "." + one.Name))];
}
