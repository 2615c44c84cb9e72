using System.Text;

namespace Engine;

/// <summary>
/// Packs the values of one authored file. Classes and links to other assets stand in lists in front, so that a loader can
/// fetch the linked assets ahead. <see cref="ContentReader"/> is its counterpart.
/// </summary>
internal sealed class ContentWriter
{
    private readonly MemoryStream packed = new();
    private readonly BinaryWriter to;
    private readonly List<Type> classes = [];
    private readonly List<List<string>> members = [];
    private readonly List<(string Key, Type Type)> links = [];

    public ContentWriter() => to = new BinaryWriter(packed);

    /// <summary>The assets that this one refers to, in the order in which they first appear.</summary>
    public IReadOnlyList<(string Key, Type Type)> Links => links;

    public void Write(PackedObject part, IReadOnlyList<Type> components)
    {
        part.Write(to);
        Count(components.Count);
        foreach (var component in components)
            Class(component);
    }

    /// <summary>How many items, members or calls come next.</summary>
    public void Count(int count) => to.Write7BitEncodedInt(count);

    public void Nothing() => Tag(PackedTag.Nothing);
    public void Truth(bool value) => Tag(value ? PackedTag.Yes : PackedTag.No);

    public void Whole(long value)
    {
        Tag(PackedTag.Whole);
        to.Write7BitEncodedInt64(value << 1 ^ value >> 63);
    }

    public void Single(float value)
    {
        Tag(PackedTag.Single);
        to.Write(value);
    }

    public void Double(double value)
    {
        Tag(PackedTag.Double);
        to.Write(value);
    }

    public void Text(string value)
    {
        Tag(PackedTag.Text);
        to.Write(value);
    }

    public void List(int count)
    {
        Tag(PackedTag.List);
        Count(count);
    }

    /// <summary>Each of the members follows as <see cref="Member"/> and a value.</summary>
    public void Record(Type type, int count)
    {
        Tag(PackedTag.Record);
        Class(type);
        Count(count);
    }

    public void Member(Type type, string name) => Count(PlaceOf(name, members[PlaceOf(type)]));

    public void Link(string key, Type type)
    {
        Tag(PackedTag.Link);
        Count(PlaceOf((key, type), links));
    }

    public void Object(int at)
    {
        Tag(PackedTag.Object);
        Count(at);
    }

    public void Component(int at)
    {
        Tag(PackedTag.Component);
        Count(at);
    }

    /// <summary>Each of the calls follows as <see cref="Call"/>.</summary>
    public void Calls(int count)
    {
        Tag(PackedTag.Calls);
        Count(count);
    }

    public void Call(int component, string method)
    {
        Count(component);
        to.Write(method);
    }

    public byte[] Finish()
    {
        using var whole = new MemoryStream();
        using var front = new BinaryWriter(whole, Encoding.UTF8);
        // A link's class may be one that nothing else needed.
        foreach (var (_, type) in links)
            PlaceOf(type);
        front.Write7BitEncodedInt(classes.Count);
        for (var i = 0; i < classes.Count; i++)
        {
            front.Write(ContentReader.NameOf(classes[i]));
            front.Write7BitEncodedInt(members[i].Count);
            foreach (var member in members[i])
                front.Write(member);
        }
        front.Write7BitEncodedInt(links.Count);
        foreach (var (key, type) in links)
        {
            front.Write(key);
            front.Write7BitEncodedInt(PlaceOf(type));
        }
        packed.WriteTo(whole);
        return whole.ToArray();
    }

    private void Tag(PackedTag tag) => to.Write((byte)tag);

    private void Class(Type type) => Count(PlaceOf(type));

    private int PlaceOf(Type type)
    {
        var at = PlaceOf(type, classes);
        if (at == members.Count)
            members.Add([]);
        return at;
    }

    private static int PlaceOf<T>(T item, List<T> list)
    {
        var at = list.IndexOf(item);
        if (at >= 0)
            return at;
        list.Add(item);
        return list.Count - 1;
    }
}
