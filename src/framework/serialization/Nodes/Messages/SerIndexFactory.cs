using System.Runtime.CompilerServices;

namespace KXProtoBuf;

public static class SerIndexFactory
{
    private static readonly ConditionalWeakTable<IProtoSerializer[], SerIndex> indexes = [];

    public static int SerIndexCount => indexes.Count();

    /// <summary>One index for each array, whatever is in it.</summary>
    public static SerIndex Get(Type forType, IProtoSerializer[] sers) =>
        indexes.GetValue(sers, nodes => new(forType, nodes));

    /// <summary>Forgets all; whoever has one keeps it.</summary>
    public static void Reset() => indexes.Clear();
}
