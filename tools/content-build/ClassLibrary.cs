/*
 * Finds classes by the names that authors write, and lists the names that a library's code
 * contains. Load picks the libraries of a folder that refer to the engine, directly or through
 * others, and loads them; the constructor then groups their usable types by short name for Find.
 * NamesIn works apart from that: it reads the metadata of a file in the same folder without
 * loading it.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.Loader;
using Engine;

namespace ContentBuild;

/// <summary>The classes that authors can name, by their short names, or by longer ones where two share a name.</summary>
internal sealed class ClassLibrary
{
    private readonly Dictionary<string, List<Type>> classes = [];
    private string folder = "";

    /// <summary>
    /// The engine is included even when not passed in. Distinct keeps it from being counted twice,
    /// which would make its class names ambiguous.
    /// </summary>
    public ClassLibrary(IEnumerable<Assembly> assemblies)
    {
        foreach (var type in assemblies.Append(typeof(Component).Assembly).Distinct().SelectMany(Types))
        {
            if (type.IsAbstract || type.IsGenericTypeDefinition || type.IsEnum || type.Name[0] == '<' || typeof(Delegate).IsAssignableFrom(type))
                continue;
            if (!classes.TryGetValue(type.Name, out var list))
                classes.Add(type.Name, list = []);
            list.Add(type);
        }
    }

    /// <summary>The libraries of a program's folder that build on the engine.</summary>
    public static ClassLibrary Load(string folder)
    {
        var files = Directory.GetFiles(Path.GetFullPath(folder), "*.dll").ToDictionary(file => Path.GetFileNameWithoutExtension(file));
        // Must be in place before Assembly.Load is called below, so that libraries and their
        // dependencies can be found in this folder. The lookup goes by file name, so a file must
        // be called like its assembly.
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            files.TryGetValue(name.Name!, out var file) ? context.LoadFromAssemblyPath(file) : null;
        var references = files.ToDictionary(file => file.Key, file => References(file.Value));
        var own = new HashSet<string> { typeof(Component).Assembly.GetName().Name! };
        // Grows until a pass adds nothing. If A refers to the engine and B only to A, the first
        // pass adds A, the second B, and the third ends the loop.
        for (var before = 0; before != own.Count;)
        {
            before = own.Count;
            own.UnionWith(references.Where(file => file.Value.Overlaps(own)).Select(file => file.Key).ToList());
        }
        return new(own.Order(StringComparer.Ordinal).Select(name => Assembly.Load(new AssemblyName(name)))) { folder = folder };
    }

    /// <summary>
    /// All texts in the code of a library, or the members of one of its classes: what isn't among them its code doesn't know.
    /// Null when there is no such library.
    /// </summary>
    public IReadOnlyCollection<string>? NamesIn(string library, string? type = null)
    {
        var file = Path.Combine(folder, library);
        if (!File.Exists(file))
            return null;
        using var reader = new PEReader(File.OpenRead(file));
        var metadata = reader.GetMetadataReader();
        var names = new List<string>();
        if (type is null)
        {
            // The first one is empty.
            for (var text = MetadataTokens.UserStringHandle(1); !text.IsNil; text = metadata.GetNextHandle(text))
                names.Add(metadata.GetUserString(text));
        }
        // Goes by the short name alone, so classes of one name in different namespaces all
        // contribute.
        foreach (var known in metadata.TypeDefinitions.Select(metadata.GetTypeDefinition).Where(known => metadata.StringComparer.Equals(known.Name, type ?? "")))
        {
            // Methods count only if they are public; properties and fields count whatever their
            // access.
            names.AddRange(known.GetMethods().Select(metadata.GetMethodDefinition)
                .Where(method => method.Attributes.HasFlag(MethodAttributes.Public)).Select(method => metadata.GetString(method.Name)));
            names.AddRange(known.GetProperties().Select(property => metadata.GetString(metadata.GetPropertyDefinition(property).Name)));
            names.AddRange(known.GetFields().Select(field => metadata.GetString(metadata.GetFieldDefinition(field).Name)));
        }
        return names;
    }

    /// <summary>The class of that name that is a <paramref name="wanted"/>; otherwise what is wrong with the name.</summary>
    public Type? Find(string name, Type wanted, out string problem)
    {
        problem = "";
        // Looks up the last part, then compares whole parts from the end: Outer.Item finds
        // Game.Outer+Item, seen as .Game.Outer.Item, but ter.Item does not, because of the leading
        // dot.
        var found = (classes.GetValueOrDefault(name[(name.LastIndexOf('.') + 1)..]) ?? [])
            .Where(type => type.Name == name || $".{type.FullName}".Replace('+', '.').EndsWith($".{name}", StringComparison.Ordinal)).ToList();
        // Filtering comes before counting, so a shared name is ambiguous only when several of its
        // classes fit.
        var fitting = found.Where(wanted.IsAssignableFrom).ToList();
        if (fitting.Count == 1)
            return fitting[0];
        problem = fitting.Count > 1 ? $"there are several classes {name}: write {string.Join(" or ", fitting.Select(type => type.FullName))}"
            : found.Count > 0 ? $"{name} is no {wanted.Name}"
            : $"there is no class {name}{Hint.For(name, classes.Values.SelectMany(list => list).Where(wanted.IsAssignableFrom).Select(type => type.Name))}";
        return null;
    }

    private static IEnumerable<Type> Types(Assembly assembly)
    {
        // If some types can't be loaded, the others are still used; the failed ones are null in
        // the exception and dropped.
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            return e.Types.OfType<Type>();
        }
    }

    private static HashSet<string> References(string file)
    {
        using var reader = new PEReader(File.OpenRead(file));
        // A native library has no metadata. Without references it is not taken for one that builds
        // on the engine.
        if (!reader.HasMetadata)
            return [];
        var metadata = reader.GetMetadataReader();
        return [.. metadata.AssemblyReferences.Select(handle => metadata.GetString(metadata.GetAssemblyReference(handle).Name))];
    }
}
