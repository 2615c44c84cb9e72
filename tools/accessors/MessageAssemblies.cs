/*
 * Indexes the references by file name and keeps in All those that refer to the serializer's
 * assembly, directly or through others. Find looks up types by name in these and in the
 * serializer's own assembly, which comes last, and Make creates instances through Find.
 */
using System.Reflection;

namespace Accessors;

/// <summary>The assemblies that a project refers to, loaded from where it finds them.</summary>
internal sealed class MessageAssemblies
{
    private static readonly string serializer = typeof(SerHelper).Assembly.GetName().Name!;

    private readonly Dictionary<string, string> files;
    private readonly Dictionary<string, bool> known = [];

    public MessageAssemblies(IEnumerable<string> references)
    {
        // Two references with the same file name, whatever their case, make this throw.
        files = references.ToDictionary(static one => Path.GetFileNameWithoutExtension(one), StringComparer.OrdinalIgnoreCase);
        // Dependencies that the runtime can't find by itself are looked up among the references by
        // simple name; the version plays no part.
        AppDomain.CurrentDomain.AssemblyResolve += (_, wanted) => TryLoad(new AssemblyName(wanted.Name).Name!);
        // Only those that know the serializer, or know one that does, can have its marks.
        All = [.. files.Keys.Where(Knows).Select(TryLoad).OfType<Assembly>()];
    }

    public Assembly[] All { get; }

    public Type Find(string name) =>
        All.Append(typeof(SerHelper).Assembly).Select(one => one.GetType(name)).FirstOrDefault(static one => one is not null)
            ?? throw new TypeLoadException("no such type: " + name);

    public T Make<T>(string name) where T : class =>
        Find(name).Assembly.LoadByNameFromAssembly<T>(name, out var problem) ?? throw new TypeLoadException(problem);

    /// <summary>
    /// If A refers to B and B to the serializer, Knows("A") is true by way of Knows("B"). Answers
    /// are remembered, and a name outside the references counts as false.
    /// </summary>
    private bool Knows(string name) => known.TryGetValue(name, out var does) ? does : known[name] =
        TryLoad(name)?.GetReferencedAssemblies().Any(one => one.Name == serializer || Knows(one.Name!)) ?? false;

    private Assembly? TryLoad(string name)
    {
        try
        {
            return files.TryGetValue(name, out var file) ? Assembly.LoadFrom(file) : null;
        }
        catch (BadImageFormatException)
        {
            // Native libraries can't be loaded as assemblies; null keeps them out of All.
            return null;
        }
    }
}
