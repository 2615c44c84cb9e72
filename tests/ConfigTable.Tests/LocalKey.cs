using System.Runtime.CompilerServices;

namespace ConfigTables;

/// <summary>The key that shipped tables have in all tests.</summary>
internal sealed class LocalKey : IHasTDESLocalKey
{
    public string Key => "青岚谷";

    [ModuleInitializer]
    internal static void Bind() => Solo<IHasTDESLocalKey>.Bind(new LocalKey());
}
