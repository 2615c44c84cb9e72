using System.Reflection;

namespace Accessors;

/// <summary>The assemblies that a project refers to, loaded from where it finds them.</summary>
internal sealed class MessageAssemblies
{
    private readonly Dictionary<string, string> files;

    public MessageAssemblies(IEnumerable<string> references)
    {
        files = references.ToDictionary(static one => Path.GetFileNameWithoutExtension(one), StringComparer.OrdinalIgnoreCase);
        AppDomain.CurrentDomain.AssemblyResolve += (_, wanted) => TryLoad(new AssemblyName(wanted.Name).Name!);
        // Only those that know the serializer can have its marks. The rest is loaded when a type needs it.
        All = [.. files.Keys.Select(TryLoad).OfType<Assembly>().Where(static one =>
            one.GetReferencedAssemblies().Any(static other => other.Name == typeof(SerHelper).Assembly.GetName().Name))];
    }

    public Assembly[] All { get; }

    public Type Find(string name) =>
        All.Append(typeof(SerHelper).Assembly).Select(one => one.GetType(name)).FirstOrDefault(static one => one is not null)
            ?? throw new TypeLoadException("no such type: " + name);

    public T Make<T>(string name) where T : class =>
        Find(name).Assembly.LoadByNameFromAssembly<T>(name, out var problem) ?? throw new TypeLoadException(problem);

    private Assembly? TryLoad(string name)
    {
        try
        {
            return files.TryGetValue(name, out var file) ? Assembly.LoadFrom(file) : null;
        }
        catch (BadImageFormatException)
        {
            return null;
        }
    }
}
