using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Makes the objects of one packed file. It goes by names: a member that a class has lost, or that takes another type by
/// now, costs a line in the console and keeps its default. Damaged data throws.
/// </summary>
internal sealed class ContentReader
{
    private static readonly ConcurrentDictionary<string, Type> types = [];
    private static readonly object misfit = new(), bound = new();

    /// <summary>The type of what is only read to get behind it: no value has it. A file may name any class there is, and none is made in vain.</summary>
    private static readonly Type nobodys = typeof(void);

    private readonly string key;
    private readonly BinaryReader from;
    private readonly PackedClass[] classes;
    private readonly List<Component?> components = [];
    private List<SceneObject> objects = [];
    private List<EventBinding> bindings = [];

    public ContentReader(string key, byte[] packed)
    {
        this.key = key;
        from = new BinaryReader(new MemoryStream(packed));
        classes = new PackedClass[Count()];
        var isTrusted = Assets.IsTrusted(key);
        for (var i = 0; i < classes.Length; i++)
        {
            var name = from.ReadString();
            var members = new string[Count()];
            for (var j = 0; j < members.Length; j++)
                members[j] = from.ReadString();
            classes[i] = new(name, members, isTrusted);
        }
        var links = new (string, Type?)[Count()];
        for (var i = 0; i < links.Length; i++)
            links[i] = (from.ReadString(), ClassAt(Count()).Type);
        Links = links;
    }

    /// <summary>The assets that this one refers to; the class is missing where the program has lost it.</summary>
    public IReadOnlyList<(string Key, Type? Type)> Links { get; }

    /// <summary>Gives the asset behind a link. The reader may be asked for the one it is making: see <see cref="ReadAsset"/>.</summary>
    public Func<string, Type, object?> Find { get; init; } = static (_, _) => null;

    /// <summary>A class by the name under which it is packed.</summary>
    public static Type? ClassNamed(string name)
    {
        // One that is missing may come with a module that is loaded later.
        if (!types.TryGetValue(name, out var known) && (known = Type.GetType(name, Module, null, throwOnError: false)) is not null)
            types.TryAdd(name, known);
        return known;
    }

    public static string NameOf(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";

    /// <summary>The method of that name that an event can call, private ones and those of base classes too.</summary>
    public static MethodInfo? MethodFor(Type @event, Type target, string name)
    {
        var parameters = @event.GetMethod("Invoke")!.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        for (var at = target; at is not null; at = at.BaseType)
        {
            if (at.GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly, parameters) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Looks at the classes that will be made. That takes longer than reading, and any thread can do it.</summary>
    public void WarmUp() => Parallel.ForEach(classes, static known => _ = known.Authored);

    /// <summary>One asset. <paramref name="made"/> gets it before its members are read, since what it refers to may refer back.</summary>
    public Asset? ReadAsset(Action<Asset> made)
    {
        Expect(PackedTag.Record);
        var known = ClassAt(Count());
        if (known.Type is null || !typeof(Asset).IsAssignableFrom(known.Type))
        {
            Warn($"there is no asset class {known.Name}");
            return null;
        }
        var asset = (Asset)AuthoredClass.Of(known.Type).Create();
        made(asset);
        ReadMembers(asset, known);
        return asset;
    }

    /// <summary>Members for something that another reader made, if the file has any for its class.</summary>
    public void ReadSettings(Asset asset)
    {
        for (var left = Count(); left > 0; left--)
        {
            Expect(PackedTag.Record);
            var known = ClassAt(Count());
            ReadMembers(known.Type == asset.GetType() ? asset : null, known);
        }
    }

    /// <summary>The roots of a template or scene, asleep. All objects and components exist when the first member is read.</summary>
    public List<SceneObject> ReadObjects(Action<List<SceneObject>>? made = null)
    {
        var count = Count();
        objects = new(count);
        var roots = new List<SceneObject>();
        var kinds = new List<PackedClass>();
        for (var i = 0; i < count; i++)
        {
            var thing = PackedObject.Read(from, objects);
            objects.Add(thing);
            if (thing.Transform.Parent is null)
                roots.Add(thing);
            for (var left = Count(); left > 0; left--)
            {
                var known = ClassAt(Count());
                if (known.Type is null)
                    Warn($"{thing.Path} stays without {known.Name}: there is no such class for it");
                kinds.Add(known);
                components.Add(known.Type is null ? null : thing.TryAdd(known.Type));
            }
        }
        made?.Invoke(roots);
        for (var i = 0; i < kinds.Count; i++)
        {
            ReadMembers(components[i], kinds[i]);
            if (bindings.Count == 0)
                continue;
            if (components[i] is { } component)
                EventBinding.Apply(component, bindings);
            bindings = [];
        }
        return roots;
    }

    private void ReadMembers(object? target, PackedClass known)
    {
        for (var left = Count(); left > 0; left--)
        {
            var name = known.Members[Count()];
            var at = known.Authored?.IndexOf(name) ?? -1;
            if (at < 0)
            {
                if (known.Type is not null)
                    Warn($"{known.Type.Name} has no member {name} for authors");
                Value(nobodys);
                continue;
            }
            var type = target is null ? nobodys : known.Authored!.Members[at].Type;
            var value = Value(type, target, at);
            if (target is null || value == bound || value is null && type.IsValueType && Nullable.GetUnderlyingType(type) is null)
                continue;
            if (value == misfit)
            {
                Warn($"{known.Type!.Name}.{name} takes no such value");
                continue;
            }
            try
            {
                known.Authored!.Members[at].Set(target, value);
            }
            catch (Exception e)
            {
                Warn($"{known.Type!.Name}.{name} refuses its value: {e.Message}");
            }
        }
    }

    /// <summary>Notes the methods of an event; its component gets them all together in the end.</summary>
    private object Calls(Type wanted, object? owner, int member)
    {
        var isEvent = typeof(Delegate).IsAssignableFrom(wanted);
        for (var left = Count(); left > 0; left--)
        {
            var target = components[Count()];
            var name = from.ReadString();
            if (target is null || owner is null || !isEvent)
                continue;
            if (MethodFor(wanted, target.GetType(), name) is { } method)
                bindings.Add(new(owner, member, target, method));
            else
                Warn($"{target.GetType().Name} has no method {name} that this event could call");
        }
        return isEvent ? bound : misfit;
    }

    /// <summary>The next value, as the type wants it, or <see cref="misfit"/>. A member's value may need to know its owner.</summary>
    private object? Value(Type wanted, object? owner = null, int member = 0)
    {
        wanted = Nullable.GetUnderlyingType(wanted) ?? wanted;
        switch ((PackedTag)from.ReadByte())
        {
            case PackedTag.Nothing: return null;
            case PackedTag.No: return Fit(false, wanted);
            case PackedTag.Yes: return Fit(true, wanted);
            case PackedTag.Whole:
                var whole = from.Read7BitEncodedInt64();
                return Number((long)((ulong)whole >> 1) ^ -(whole & 1), wanted);
            case PackedTag.Single: return Number(from.ReadSingle(), wanted);
            case PackedTag.Double: return Number(from.ReadDouble(), wanted);
            case PackedTag.Text: return Fit(from.ReadString(), wanted);
            case PackedTag.List: return List(wanted);
            case PackedTag.Record:
                var known = ClassAt(Count());
                var record = known.Type is { IsAbstract: false } type && wanted.IsAssignableFrom(type) ? Begin(type, owner, member) : misfit;
                ReadMembers(record == misfit ? null : record, known);
                return record;
            case PackedTag.Link:
                var (other, kind) = Links[Count()];
                return kind is null ? misfit : Linked(other, kind, wanted);
            case PackedTag.Object:
                var thing = objects[Count()];
                return Fit(typeof(Transform).IsAssignableFrom(wanted) ? thing.Transform : thing, wanted);
            case PackedTag.Component:
                return components[Count()] is { } component ? Fit(component, wanted) : null;
            case PackedTag.Calls: return Calls(wanted, owner, member);
            default:
                throw new InvalidDataException("an unknown kind of value");
        }
    }

    /// <summary>A record that is a member starts from what its owner gives it.</summary>
    private static object Begin(Type type, object? owner, int member) =>
        owner is not null && AuthoredMember.IsRecord(type) && AuthoredClass.Of(owner.GetType()).Members[member].Get(owner) is { } own && own.GetType() == type
            ? new Copying().Of(own)!
            : AuthoredClass.Of(type).Create();

    private object? Linked(string other, Type kind, Type wanted)
    {
        if (Find(other, kind) is { } found)
            return Fit(found is SceneObject thing && typeof(Transform).IsAssignableFrom(wanted) ? thing.Transform : found, wanted);
        Warn($"{other} can't be had as a {kind.Name}");
        return null;
    }

    private object List(Type wanted)
    {
        var element = AuthoredMember.ElementOf(wanted);
        // Lists in lists may each claim to be as long as the file: room is made as they fill.
        var items = new List<object?>();
        var fits = element is not null;
        for (var left = Count(); left > 0; left--)
        {
            var item = Value(element ?? nobodys);
            items.Add(item);
            fits &= item != misfit && (item is not null || !element!.IsValueType);
        }
        if (!fits)
            return misfit;
        if (wanted.IsArray)
        {
            var array = Array.CreateInstance(element!, items.Count);
            for (var i = 0; i < items.Count; i++)
                array.SetValue(items[i], i);
            return array;
        }
        var list = (IList)AuthoredClass.Of(wanted).Create();
        foreach (var item in items)
            list.Add(item);
        return list;
    }

    private static object Number(double value, Type wanted) => Type.GetTypeCode(wanted) switch
    {
        TypeCode.Single => (float)value,
        TypeCode.Double => value,
        _ => misfit,
    };

    private static object Number(long value, Type wanted)
    {
        if (wanted.IsEnum)
            return Enum.ToObject(wanted, value);
        try
        {
            return Type.GetTypeCode(wanted) switch
            {
                TypeCode.Int32 => checked((int)value),
                TypeCode.Single => (float)value,
                TypeCode.Boolean or TypeCode.Object or TypeCode.String => misfit,
                _ => Convert.ChangeType(value, wanted, null),
            };
        }
        catch (OverflowException)
        {
            return misfit;
        }
    }

    private static object Fit(object value, Type wanted) => wanted.IsInstanceOfType(value) ? value : misfit;

    private void Expect(PackedTag tag)
    {
        if (from.ReadByte() != (byte)tag)
            throw new InvalidDataException($"no {tag} where one belongs");
    }

    /// <summary>Every counted thing takes a byte at least, so a damaged count shows before room is made for it.</summary>
    private int Count()
    {
        var count = from.Read7BitEncodedInt();
        return count >= 0 && count <= from.BaseStream.Length ? count : throw new InvalidDataException("a count beyond its data");
    }

    private PackedClass ClassAt(int at) => at < classes.Length ? classes[at] : throw new InvalidDataException("an unknown class");

    private void Warn(string text) => EngineConsole.Warn($"{key}: {text}");

    // Modules that were loaded from bytes are found only among those that are there.
    private static Assembly? Module(AssemblyName name) =>
        AppDomain.CurrentDomain.GetAssemblies().FirstOrDefault(loaded => loaded.GetName().Name == name.Name) ?? TryLoad(name);

    private static Assembly? TryLoad(AssemblyName name)
    {
        try
        {
            return Assembly.Load(name);
        }
        catch (Exception e) when (e is FileNotFoundException or FileLoadException or BadImageFormatException)
        {
            return null;
        }
    }

    private static Type? ClassFor(string name, bool isTrusted) =>
        ClassNamed(name) is { } type && (isTrusted || !(type.IsDefined(typeof(OwnContentAttribute)) || type.Assembly.IsDefined(typeof(OwnContentAttribute)))) ? type : null;

    private sealed class PackedClass(string name, string[] members, bool isTrusted)
    {
        public string Name { get; } = name;
        public string[] Members { get; } = members;
        public Type? Type { get; } = ClassFor(name, isTrusted);
        public AuthoredClass? Authored => field ??= Type is null ? null : AuthoredClass.Of(Type);
    }
}
