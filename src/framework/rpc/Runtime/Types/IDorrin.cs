using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>Tells which type a name in a call, a save or a table means.</summary>
public interface IDorrin : IKnowTypesByName
{
    string Name { get; }

    /// <summary>Makes a type known by its full name, unless that is taken.</summary>
    void Register(Type type);

    /// <summary>Makes a type known by a name; fails when another type has it.</summary>
    void Register(Type type, string strType);

    /// <summary>Looks for types in these libraries, too.</summary>
    void AddAssemblies(string reason, params Assembly?[] asms);
}
