using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>What the program wants to know when all its messages are checked.</summary>
public interface IPBCloneTestSetup : ISolo
{
    /// <summary>Loads what the samples need.</summary>
    void Setup();

    bool Skip(Type type);

    /// <summary>A value for a member of a sample; null for any.</summary>
    object? CreateMember(MemberInfo member);

    /// <summary>How often all types are checked, each time in another order.</summary>
    int Round { get; }

    /// <summary>The members of samples stay as they are made.</summary>
    bool NoDeep { get; }

    /// <summary>No line for each type.</summary>
    bool Silent { get; }
}
