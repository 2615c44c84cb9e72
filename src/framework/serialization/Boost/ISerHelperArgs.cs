using System.Reflection;

namespace KXProtoBuf;

/// <summary>What a class of generated accessors is made of.</summary>
public interface ISerHelperArgs
{
    /// <summary>The class tells the model which types have no derived ones.</summary>
    bool GenManulSealType { get; }

    HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict);

    /// <summary>The fields and properties that the model reads and writes.</summary>
    List<MemberInfo> GetAllBoostMembers(Type type);

    /// <summary>The line that declares the class.</summary>
    string ClassTitle { get; }

    /// <summary>The class has samples of its types.</summary>
    bool GenWarmUp { get; }

    /// <summary>A service with further samples.</summary>
    string? ExtraWarmupObjectsInterface { get; }
}
