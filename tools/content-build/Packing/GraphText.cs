/*
 * Turns a graph whose nodes hold their own connections into one with a separate "wires" list.
 * Expand first maps each written id to the node's position in the list, then makes a wire for each
 * target under "out", and last copies the nodes without "id" and "out". Ports are checked against
 * the attributes of the node's class, found by reflection. Mistakes are reported and the rest is
 * still expanded.
 */
using System.Reflection;
using Engine;

namespace ContentBuild;

/// <summary>
/// Graphs are written with the connections at their nodes, "out: {next: [2]}"; the engine keeps them in a list. This turns
/// the one into the other, and checks that nodes and ports exist.
/// </summary>
internal sealed class GraphText(ClassLibrary classes, Problems problems)
{
    public TextMap Expand(TextMap graph)
    {
        if (graph.Find("nodes") is not TextList nodes)
            return graph;
        var ids = new Dictionary<string, int>();
        for (var i = 0; i < nodes.Items.Count; i++)
        {
            // Of two nodes with the same id, the first keeps it and gets the wires. Nodes without
            // an id can have outputs but can't be a target.
            if ((nodes.Items[i] as TextMap)?.Find("id") is TextScalar id && !ids.TryAdd(id.Value, i))
                problems.Add(id.Place, $"two nodes have the id {id.Value}");
        }
        var wires = new List<TextValue>();
        // This needs a pass of its own, as a node may lead to one further down whose id must be
        // known by then.
        for (var i = 0; i < nodes.Items.Count; i++)
        {
            if (nodes.Items[i] is TextMap node && node.Find("out") is TextMap ports)
                Connect(i, TypeOf(node), ports);
        }
        return new(graph.Place, [
            .. graph.Items.Where(item => item.Key.Value != "nodes"),
            Item("nodes", new TextList(nodes.Place, [.. nodes.Items.Select(Bare)])),
            Item("wires", new TextList(nodes.Place, wires))]);

        void Connect(int from, Type? type, TextMap ports)
        {
            foreach (var (port, targets) in ports.Items)
            {
                // With an unknown class there is nothing to check the ports against, so the wires
                // are made unchecked.
                if (type is not null && !HasOutput(type, nodes.Items[from], port.Value))
                    problems.Add(port.Place, $"{type.Name} has no output {port.Value}{Hint.For(port.Value, Ports<OutPortAttribute>(type))}");
                foreach (var target in targets is TextList list ? list.Items : [targets])
                {
                    // "5" leads to the node's usual input, "5.m_Parent" to another.
                    if (target is not TextScalar { Value: var text } || text.Split('.', 2) is not [var id, ..] parts || !ids.TryGetValue(id, out var to))
                    {
                        problems.Add(target.Place, $"there is no node {(target as TextScalar)?.Value}");
                        continue;
                    }
                    // The cast holds because only nodes that are maps get into ids.
                    var kind = TypeOf((TextMap)nodes.Items[to]);
                    var inputs = kind is null ? [] : Ports<InPortAttribute>(kind);
                    // The first input is the usual one, so the order that Ports gives matters. A
                    // class without inputs yields "", which is then reported.
                    var input = parts.Length > 1 ? parts[1] : inputs.FirstOrDefault("");
                    if (kind is not null && !inputs.Contains(input))
                        problems.Add(target.Place, $"{kind.Name} has no input {input}{Hint.For(input, inputs)}");
                    wires.Add(new TextMap(target.Place, [
                        Item("From", new TextScalar(port.Place, $"{from}")), Item("Output", port),
                        Item("To", new TextScalar(target.Place, $"{to}")), Item("Input", new TextScalar(target.Place, input, IsQuoted: true))]));
                }
            }
        }
    }

    private Type? TypeOf(TextMap node) => node.Find("class") is TextScalar name ? classes.Find(name.Value, typeof(Node), out _) : null;

    /// <summary>
    /// Keeps a node that is no map as it is, since leaving it out would shift the positions that
    /// the wires refer to.
    /// </summary>
    private static TextValue Bare(TextValue node) =>
        node is TextMap map ? map with { Items = [.. map.Items.Where(item => item.Key.Value is not ("id" or "out"))] } : node;

    private static KeyValuePair<TextScalar, TextValue> Item(string name, TextValue value) => new(new(value.Place, name), value);

    /// <summary>
    /// With three items in the node's list "options", "options 2" is an output and "options 3" is
    /// not; without that list no number passes.
    /// </summary>
    private static bool HasOutput(Type type, TextValue node, string port)
    {
        var ports = Ports<OutPortAttribute>(type);
        // One of a list has its number behind the name.
        return ports.Contains(port) || port.Split(' ') is [var list, var number] && ports.Contains(list) && uint.TryParse(number, out var index)
            && index < ((node as TextMap)?.Find(list) as TextList)?.Items.Count;
    }

    /// <summary>The names that attributes of a class and its members give to its ports, the class's own first.</summary>
    private static List<string> Ports<T>(Type type) where T : PortAttribute
    {
        var names = type.GetCustomAttributes<T>(inherit: true).SelectMany(port => port.Names).ToList();
        // Goes up class by class, since reflection on a class doesn't return the private members
        // of its bases.
        for (var at = type; at is not null; at = at.BaseType)
        {
            names.AddRange(at.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(member => member is not Type && member.IsDefined(typeof(T))).Select(member => member.Name));
        }
        return names;
    }
}
