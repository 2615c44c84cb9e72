using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// A file full of assets. Opening it reads only the list; an asset is made when somebody first asks for it, and stays the
/// same object while the bundle is open. What is missing or unreadable is null.
/// </summary>
public sealed class Bundle
{
    private readonly Dictionary<string, BundleEntry> entries = new(StringComparer.Ordinal);
    private readonly SafeFileHandle? file;
    private readonly Func<string, string?>? pathOf;

    /// <summary>An empty one, for assets made by code.</summary>
    public Bundle(string name) => Name = name;

    /// <summary>Plain files that count as assets. Their keys aren't listed.</summary>
    /// <param name="name">For people.</param>
    /// <param name="pathOf">The file of a key, or null when there is none.</param>
    public Bundle(string name, Func<string, string?> pathOf) : this(name) => this.pathOf = pathOf;

    internal Bundle(string path, SafeFileHandle file) : this(Path.GetFileName(path))
    {
        (FilePath, this.file) = (path, file);
        var table = BundleTable.Read(RandomAccess.GetLength(file), Read);
        Name = table.Name;
        foreach (var entry in table.Entries)
            entries.Add(entry.Key, new(this, entry));
    }

    /// <summary>The name that it was packed with: that of its file, unless somebody renamed it.</summary>
    public string Name { get; }

    /// <summary>Empty for a bundle made by code.</summary>
    public string FilePath { get; } = "";

    /// <summary>Whether the bundle's assets can be had.</summary>
    public bool IsOpen => Home is not null;

    public IEnumerable<string> Keys => entries.Keys;

    /// <summary>The keys of the scenes in it.</summary>
    public IEnumerable<string> Scenes => entries.Values.Where(entry => entry.Kind == EntryKind.Scene).Select(entry => entry.Key);

    /// <summary>The assets among which links to other bundles are looked up; null while it isn't open.</summary>
    internal Assets? Home { get; set; }

    /// <summary>
    /// The asset of that key as a <typeparamref name="T"/>: an <see cref="Asset"/>, a template as a
    /// <see cref="SceneObject"/> or as a component of it.
    /// </summary>
    public T? Get<T>(string key) where T : class => (T?)Get(key, typeof(T));

    public object? Get(string key, Type type) => Find(key)?.Get(type);

    /// <summary>As <see cref="Get(string, Type)"/>, but reads on another thread. Only while the bundle is open.</summary>
    public Loading<object> GetAsync(string key, Type type) =>
        (Home ?? throw new InvalidOperationException($"{Name} isn't open")).GetAsync(this, key, type);

    /// <summary>Every asset of a kind, in the order of the keys.</summary>
    public List<T> All<T>() where T : class => [.. entries.Values.Select(entry => entry.Get(typeof(T))).OfType<T>()];

    /// <summary>The keys that may be assets of a kind, as far as one can tell without making them.</summary>
    public IEnumerable<string> KeysOf(Type type) => entries.Values.Where(entry => entry.MayBe(type)).Select(entry => entry.Key);

    /// <summary>Adds what code has made: an asset, or a detached object as a template.</summary>
    public void Add(string key, EngineObject asset) => entries.Add(key, new(this, key, asset));

    /// <summary>Closes the file. What was loaded from it is destroyed too, or stays with those who have it.</summary>
    public void Unload(bool destroy = true)
    {
        Home?.Remove(this);
        file?.Dispose();
        foreach (var entry in entries.Values)
            entry.Forget(destroy);
        entries.Clear();
    }

    /// <summary>Built-in assets and scenes are asked for without their extension.</summary>
    internal BundleEntry? Find(string key) =>
        pathOf is not null ? FindPlain(key)
        : entries.TryGetValue(key, out var entry) ? entry
        : Path.HasExtension(key) ? null
        : FindWithoutExtension(key);

    internal void Loosen(int spared)
    {
        lock (entries)
        {
            foreach (var entry in entries.Values)
                entry.Loosen(spared);
        }
    }

    internal int Tighten()
    {
        lock (entries)
            return entries.Values.Sum(entry => entry.Tighten());
    }

    private BundleEntry? FindPlain(string key)
    {
        lock (entries)
        {
            if (!entries.TryGetValue(key, out var entry) && pathOf!(key) is { } path)
                entries.Add(key, entry = new(this, key, path));
            return entry;
        }
    }

    private BundleEntry? FindWithoutExtension(string key) => entries.Values.FirstOrDefault(entry =>
        entry.Key.Length > key.Length && entry.Key[key.Length] == '.' && entry.Key.StartsWith(key, StringComparison.Ordinal));

    internal byte[] Read(long offset, int length)
    {
        var bytes = GC.AllocateUninitializedArray<byte>(length);
        UnmanagedMemory.Fill(bytes, file!, offset);
        return bytes;
    }

    internal UnmanagedMemory ReadFile(long offset, int length) => UnmanagedMemory.Read(file!, offset, length);
}
