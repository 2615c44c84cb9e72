/*
 * Defines the rows that the generation and translation tests store, and makes them known to the
 * table library. RowTypes is a single shared instance that serves as type list and key holder;
 * NewTables puts it into a fresh container for each context.
 */
using System.Runtime.CompilerServices;
using System.Xml.Serialization;
using KXFrameWork.Component;
using KXFrameWork.ConfigTable;

namespace ConfigTable.Tools.Tests;

[XmlType("sword")]
public sealed class Sword : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public int price;
    [XmlAttribute] public string? motto;
    [XmlElement("gem")] public Gem[]? Gems;

    public override string PK => id!;
}

public sealed class Gem
{
    [XmlAttribute] public float size;
    [XmlAttribute] public string? label;
}

public sealed class RowTypes : SimpleKnowBaseBeanTypesImpl<RowTypes>, IHasTDESLocalKey
{
    /// <summary>
    /// Gem is listed as well, although it occurs only inside a Sword.
    /// </summary>
    protected override List<Type> SharedTypes { get; } = [typeof(Sword), typeof(Gem)];

    public string Key => "青岚谷";

    /// <summary>
    /// The runtime runs this before other code of the assembly, so the key is bound without any
    /// test having to ask for it.
    /// </summary>
    [ModuleInitializer]
    internal static void BindKey() => Solo<IHasTDESLocalKey>.Bind(Instance);

    public static CTContext NewTables(Action<IContainer>? register = null)
    {
        var services = ContainerImpl.CreateContainer("sheets");
        services.Register<IKnowCTProtobufTypes>(static _ => Instance, ReuseScope.Container, null);
        services.Register<IKnowBaseBeanTopTypes>(static _ => Instance, ReuseScope.Container, null);
        // Callers add their services here, before the context receives the container.
        register?.Invoke(services);
        return new("sheets", services, new("sheets"), false);
    }
}
