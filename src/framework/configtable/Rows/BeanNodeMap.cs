/*
 * Keeps a one-to-one link between row types and XML node names in two dictionaries, one for each
 * direction. Names are lowered with the invariant culture when stored and when looked up. Bind is
 * the only way in and keeps both sides in step; the constructor and ColdBind fill the map through
 * it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Xml.Serialization;

namespace KXFrameWork.ConfigTable;

/// <summary>Which row type an element of an XML file is. Capitals don't matter.</summary>
public sealed class BeanNodeMap
{
    private readonly Dictionary<Type, string> nodes = [];
    private readonly Dictionary<string, Type> types = [];

    /// <summary>
    /// Without a registered IKnowBaseBeanTopTypes the map starts empty. The query is lazy, so
    /// GetNodeName's checks throw while ColdBind is enumerating.
    /// </summary>
    public BeanNodeMap(IContainer container) =>
        ColdBind(container.TryResolve<IKnowBaseBeanTopTypes>()?.GetBaseBeanTopTypes().Select(static type => (GetNodeName(type), type)));

    /// <summary>
    /// A copy, so callers may bind or reset while they go through it.
    /// </summary>
    public IEnumerable<Type> Types => nodes.Keys.ToArray();

    public bool Has(Type type) => nodes.ContainsKey(type);
    public bool Has(string nodeName) => types.ContainsKey(nodeName.ToLowerInvariant());
    /// <summary>
    /// The name comes back in lower case, not as the XmlType spells it.
    /// </summary>
    public bool TryGet(Type type, [NotNullWhen(true)] out string? xmlName) => nodes.TryGetValue(type, out xmlName);

    public string Get(Type type) =>
        nodes.GetValueOrDefault(type) ?? throw new KeyNotFoundException("请找程序员：在BeanNodeMap里面没有定义类型{0}".f0(type));

    public Type Get(string nodeName) =>
        types.GetValueOrDefault(nodeName.ToLowerInvariant()) ?? throw new KeyNotFoundException("XML节点[{0}]没有绑定任何类".f0(nodeName));

    public void Reset()
    {
        nodes.Clear();
        types.Clear();
    }

    /// <summary>Puts these pairs in place of all others.</summary>
    public void ColdBind(IEnumerable<(string NodeName, Type Type)>? XMLBeanMaps)
    {
        // The old pairs go first, so if a later Bind throws, the map holds just the new pairs
        // bound until then.
        Reset();
        foreach (var (nodeName, type) in XMLBeanMaps ?? [])
            Bind(nodeName, type);
    }

    public void Bind(string nodeName, Type type)
    {
        var name = nodeName.ToLowerInvariant();
        // Both checks come before nodes.Add, and a failed TryAdd changes nothing, so a rejected
        // pair leaves both dictionaries as they were. After "Item" is bound, "ITEM" for another
        // type fails, as both become "item".
        Mini.ThrowIfTrue(nodes.ContainsKey(type), "程序编写错误！重复的Type:{0}:{1}", type.Name, name);
        Mini.ThrowIfFalse(types.TryAdd(name, type), "程序编写错误！重复的nodeName:{0}:{1}", name, type.Name);
        nodes.Add(type, name);
    }

    private static string GetNodeName(Type type)
    {
        // Marks on a base class don't count: each top type needs its own XmlType with a name.
        var marks = (XmlTypeAttribute[])type.GetCustomAttributes(typeof(XmlTypeAttribute), inherit: false);
        Mini.ThrowIfTrue(marks.Length == 0, "应用程序编写错误: [{0}]没有定义 [XmlType]", type.FullName);
        Mini.ThrowIfTrue(marks.Length > 1, "应用程序编写错误: [{0}]定义了多个 [XmlType]", type.FullName);
        Mini.ThrowIfTrue(marks[0].TypeName.InVisible(), "应用程序编写错误: [{0}]定义的 [XmlType] 没有名字", type.FullName);
        return marks[0].TypeName!;
    }
}
