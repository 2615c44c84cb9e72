using System.Collections.Concurrent;
using System.Reflection;
using Engine;

namespace ContentBuild;

/// <summary>Finds what members refer to: assets by key, objects and components by path or by name, methods for events.</summary>
internal sealed class References(ContentSource source, ClassLibrary classes, Problems problems)
{
    private readonly ConcurrentDictionary<string, IReadOnlyList<Type>> templates = [];

    public KnownNames Names { get; } = new(source, classes, problems);

    /// <summary>Packs the reference that is written for a member of this type; null when it takes, or holds, something else.</summary>
    public Action<ContentWriter>? Find(Type type, Layer written, Spot spot)
    {
        if (typeof(Delegate).IsAssignableFrom(type))
            return Calls(type, written, spot);
        if (written.Text is not TextScalar text)
            return null;
        if (AuthoredMember.ElementOf(type) is { } element && IsPart(element) && text.Value.EndsWith("/*", StringComparison.Ordinal))
            return Resolve(text, text.Value[..^2], written, spot) is { } list ? Items(list, element) : Nothing;
        var isAsset = typeof(Asset).IsAssignableFrom(type);
        if (!isAsset && !IsPart(type))
            return null;
        if (text.IsNothing)
            return Nothing;
        if (isAsset || ContentSource.IsKey(text.Value))
            return Link(type, text, written, spot);
        if (Resolve(text, text.Value, written, spot) is not { } part)
            return Nothing;
        if (Reference(part, type) is { } found)
            return found;
        problems.Add(text.Place, $"{spot.From(written.Root)}: {text.Value} has no {type.Name}");
        return Nothing;
    }

    /// <summary>
    /// A component's member that isn't written refers to what bears its name below the component's object:
    /// m_ConfirmButton to ConfirmButton, a list to the children of such an object.
    /// </summary>
    public Action<ContentWriter>? Named(AuthoredMember member, Spot spot, Layer written)
    {
        var element = AuthoredMember.ElementOf(member.Type);
        if (spot.Owner is null || spot.Member.Contains('.', StringComparison.Ordinal) || !IsPart(element ?? member.Type))
            return null;
        var name = member.Name.StartsWith("m_", StringComparison.Ordinal) ? member.Name.AsSpan(2) : member.Name.AsSpan().TrimStart('_');
        Part? best = null;
        foreach (var part in spot.Owner.Below())
        {
            if (!IsCalled(part, name) || (element is null ? Reference(part, member.Type) is null : !part.Children.Exists(child => Reference(child, element) is not null)))
                continue;
            if (best is null)
            {
                best = part;
                continue;
            }
            if (part.Depth == best.Depth)
                problems.Add(written.Place, $"{spot.From(written.Root)}.{member.Name} may be {best.PathFrom(written.Root)} or {part.PathFrom(written.Root)}: write which");
            break;
        }
        return best is null ? null : element is null ? Reference(best, member.Type) : Items(best, element);
    }

    private static bool IsCalled(Part part, ReadOnlySpan<char> name) =>
        part.Name.Length == name.Length && char.ToUpperInvariant(part.Name[0]) == char.ToUpperInvariant(name[0]) && name[1..].SequenceEqual(part.Name.AsSpan(1));

    private static bool IsPart(Type type) =>
        type == typeof(SceneObject) || typeof(Transform).IsAssignableFrom(type) || typeof(Component).IsAssignableFrom(type)
        || type.IsInterface && AuthoredMember.IsRecord(type);

    private static void Nothing(ContentWriter to) => to.Nothing();

    private static Action<ContentWriter>? Reference(Part part, Type type)
    {
        if (type == typeof(SceneObject) || typeof(Transform).IsAssignableFrom(type))
            return to => to.Object(part.Index);
        return part.Get(type) is { } component ? to => to.Component(component.Index) : null;
    }

    private static Action<ContentWriter> Items(Part list, Type element)
    {
        var items = list.Children.Select(child => Reference(child, element)).OfType<Action<ContentWriter>>().ToList();
        return to =>
        {
            to.List(items.Count);
            items.ForEach(item => item(to));
        };
    }

    private Part? Resolve(TextScalar text, string path, Layer written, Spot spot)
    {
        if (spot.Owner?.Resolve(path, written.Root) is { } part)
            return part;
        var names = spot.Owner is null ? [] : written.Root.Below().Select(other => other.PathFrom(written.Root));
        var moved = names.FirstOrDefault(name => name.EndsWith($"/{path}", StringComparison.Ordinal));
        problems.Add(text.Place, $"{spot.From(written.Root)}: there is no object {path}{(moved is null ? Hint.For(path, names) : $"; did you mean {moved}?")}");
        return null;
    }

    private Action<ContentWriter> Link(Type type, TextScalar text, Layer written, Spot spot)
    {
        var key = ContentSource.FullKey(text.Value);
        var wanted = typeof(Transform).IsAssignableFrom(type) ? typeof(SceneObject) : type;
        if (!source.Has(key))
            problems.Add(text.Place, $"{spot.From(written.Root)}: there is no {key}{source.HintFor(key)}");
        else if (!Offers(key, wanted))
            problems.Add(text.Place, $"{spot.From(written.Root)}: {key} is no {wanted.Name}");
        return to => to.Link(key, wanted);
    }

    private bool Offers(string key, Type type) => ContentSource.KindOf(key) switch
    {
        EntryKind.File => AssetKinds.Find(Path.GetExtension(key), type) is not null,
        EntryKind.Asset => ClassOf(key) is not { } own || type.IsAssignableFrom(own),
        EntryKind.Template => type == typeof(SceneObject) || templates.GetOrAdd(key, ComponentsOf).Any(type.IsAssignableFrom),
        _ => false,
    };

    /// <summary>The class of a data asset; null when its own file has a problem with it.</summary>
    public Type? ClassOf(string key) =>
        (source.TextOf(key) as TextMap)?.Find("class") is TextScalar name ? classes.Find(name.Value, typeof(Asset), out _)
        : AssetKinds.Written(Path.GetExtension(key)) is { IsAbstract: false } type ? type
        : null;

    private IReadOnlyList<Type> ComponentsOf(string key) =>
        // What is wrong with that template is said where it is packed itself.
        [.. new PartBuilder(source, classes, new()).Build(key)?.Components.Select(component => component.Type) ?? []];

    private Action<ContentWriter> Calls(Type type, Layer written, Spot spot)
    {
        var calls = new List<(int Component, string Method)>();
        foreach (var item in written.Text is TextList list ? list.Items : [written.Text])
        {
            if (item is TextScalar text && text.IsNothing)
                continue;
            if (Call(type, item, written, spot) is { } call)
                calls.Add(call);
        }
        return to =>
        {
            to.Calls(calls.Count);
            calls.ForEach(call => to.Call(call.Component, call.Method));
        };
    }

    /// <summary>"OnClick" is a method of the nearest component on this object or above it, "Panel:OnClick" one of the object at a path.</summary>
    private (int, string)? Call(Type type, TextValue item, Layer written, Spot spot)
    {
        if (item is not TextScalar { Value: var text } scalar || spot.Owner is null)
        {
            problems.Add(item.Place, $"{spot.From(written.Root)} takes the names of methods");
            return null;
        }
        var colon = text.IndexOf(':', StringComparison.Ordinal);
        var name = text[(colon + 1)..];
        var first = colon < 0 ? spot.Owner : Resolve(scalar, text[..colon], written, spot);
        if (first is null)
            return null;
        var asked = new List<Type>();
        for (var at = first; at is not null; at = colon < 0 ? at.Parent : null)
        {
            foreach (var component in at.Components)
            {
                if (ContentReader.MethodFor(type, component.Type, name) is not null)
                    return (component.Index, name);
                asked.Add(component.Type);
            }
        }
        var methods = asked.SelectMany(owner => owner.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(method => ContentReader.MethodFor(type, method.ReflectedType!, method.Name) is not null);
        problems.Add(item.Place, $"{spot.From(written.Root)}: nothing here has a method {name} that it could call{Hint.For(name, methods.Select(method => method.Name))}");
        return null;
    }
}

/// <summary>What a value is for: the object it belongs to, if any, and the way to its member, "MessageBox.m_Lines[2].Text".</summary>
internal sealed record Spot(Part? Owner, string Member)
{
    public Spot In(string member) => this with { Member = $"{Member}.{member}" };
    public Spot At(int index) => this with { Member = $"{Member}[{index}]" };

    /// <summary>The same for messages about something written in the file of <paramref name="root"/>.</summary>
    public string From(Part root) => Owner?.Prefix(root) + Member;
}
