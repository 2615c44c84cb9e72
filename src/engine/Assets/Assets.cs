using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>The open bundles of a world. A key is looked up in them in the order in which they were opened.</summary>
public sealed class Assets
{
    /// <summary>Where the build puts the packed content, beside the program.</summary>
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "StreamingAssets");

    /// <summary>Whether a file, by its key, comes from the game itself: only such bring fonts, and name classes with <see cref="OwnContentAttribute"/>.</summary>
    public static Predicate<string> IsTrusted { get; set; } = static _ => true;

    internal const string BuiltInFile = "builtin.pack", BuiltInFolder = "Resources/";

    private readonly World world;
    private readonly Lock changing = new();
    private readonly Dictionary<(string Key, Type Type), Preparation> preparations = [];

    /// <summary>Pictures that were asked for in vain.</summary>
    private readonly ConcurrentDictionary<string, bool> missed = [];

    private volatile Bundle[] open = [];
    private volatile bool isClosing;
    private int preparing;

    internal Assets(World world) => this.world = world;

    public IReadOnlyList<Bundle> Open => open;

    /// <summary>Says where assets are. Without it they are looked up in the open bundles.</summary>
    public IAssetSource? Source { get; set; }

    /// <summary>Every asset that can be had.</summary>
    public IEnumerable<string> Keys => Source?.Keys ?? open.SelectMany(bundle => bundle.Keys);

    /// <summary>
    /// What is there before any bundle is open, by short names: "KXFrameWork/Version.txt" lies in Resources/KXFrameWork.
    /// </summary>
    public Bundle BuiltIn
    {
        get => field ??= File.Exists(Path.Combine(Folder, BuiltInFile)) && Read(Path.Combine(Folder, BuiltInFile)) is { } packed ? packed : new(BuiltInFile);
        set;
    }

    /// <summary>Other threads read what somebody waits for.</summary>
    internal bool IsPreparing => Volatile.Read(ref preparing) > 0;

    /// <summary>Opens a bundle; one that is open already is given again. A file that is no bundle gives null.</summary>
    public Bundle? OpenBundle(string path) => Join(Known(path) ?? Read(path));

    public Loading<Bundle> OpenBundleAsync(string path)
    {
        Bundle? read = null;
        return new(world, _ => read = Known(path) ?? Read(path), () => Join(read));
    }

    /// <summary>Opens every bundle of a folder, in the order of their names.</summary>
    public void OpenFolder(string path)
    {
        foreach (var file in Directory.GetFiles(path, "*.bundle").Order(StringComparer.Ordinal))
            OpenBundle(file);
    }

    /// <summary>Adds a bundle made by code.</summary>
    public void Add(Bundle bundle) => Join(bundle);

    /// <summary>
    /// The asset of a key, see <see cref="Bundle.Get{T}"/>. Of a missing picture only a white area is seen, so the console names it,
    /// once. Whoever has something else to show asks by <see cref="Find{T}"/>.
    /// </summary>
    public T? Get<T>(string key) where T : class
    {
        var found = Find<T>(key);
        if (found is null && typeof(T) == typeof(Sprite) && Find(key) is null && missed.TryAdd(key, true))
            EngineConsole.Error($"There is no picture {key}");
        return found;
    }

    public T? Find<T>(string key) where T : class => (T?)Get(key, typeof(T));

    public object? Get(string key, Type type) => Get(key, type, asking: null);

    /// <summary>
    /// Reads pictures, sounds and the like on other threads, with all that the asset refers to. Of one that was read before, or
    /// that there isn't, it knows the result at once.
    /// </summary>
    public Loading<T> GetAsync<T>(string key) where T : class => Find(key) is not { } entry ? new(null)
        : entry.IfRead(typeof(T)) is T known ? new(known)
        : new(world, PrepareOnce(key, typeof(T)), () => Get<T>(key));

    /// <summary>
    /// Gives up all assets that nobody refers to, and collects garbage. Whoever asks for one again gets it read again. What
    /// was asked for lately may stay, or goes too.
    /// </summary>
    /// <returns>How many were given up.</returns>
    public int Release(bool recent = false)
    {
        Loosen(recent ? 0 : Kept.SparedFor);
        world.System<Renderer>().Painter.Glyphs.Renew();
        FigureBook.Default?.Release();
        GC.Collect();
        return Tighten();
    }

    /// <summary>Lets garbage be collected beside the frames that go on. What nobody has by then is gone.</summary>
    /// <inheritdoc cref="Release"/>
    public void ReleaseLater(bool recent = true)
    {
        Tighten();
        Loosen(recent ? 0 : Kept.SparedFor);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    internal Loading<object> GetAsync(Bundle bundle, string key, Type type) => new(world, PrepareOnce(key, type), () => bundle.Get(key, type));

    /// <summary>What is to stand in for another asset, but can't be read, leaves it as it is.</summary>
    /// <inheritdoc cref="Find"/>
    internal object? Get(string key, Type type, string? asking) => Find(key, asking) is not { } entry ? null
        : entry.Get(type) ?? (entry.Key == key ? null : Source?.Open(key)?.Get(key, type));

    /// <param name="asking">The key of the asset that refers to this one.</param>
    internal BundleEntry? Find(string key, string? asking = null)
    {
        var source = Source;
        if (source is not null)
        {
            if (source.Resolve(key) is not { } place)
                return null;
            // What replaces an asset may still show the one that it replaces.
            if (place == asking)
                place = key;
            if (source.Open(place)?.Find(place) is { } known)
                return known;
        }
        foreach (var bundle in open)
        {
            // The source knows all files.
            if ((source is null || bundle.FilePath.Length == 0) && bundle.Find(key) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>A scene by its key, with or without its extension, or by its bare name.</summary>
    internal BundleEntry? FindScene(string name)
    {
        if ((Find(name) ?? Find(name + Scene.Extension)) is { Kind: EntryKind.Scene } found)
            return found;
        var end = $"/{name}{Scene.Extension}";
        return Keys.FirstOrDefault(key => key.EndsWith(end, StringComparison.Ordinal)) is { } key ? Find(key) : null;
    }

    /// <summary>Many may want the same at once: other threads do it for all of them together.</summary>
    private Preparation PrepareOnce(string key, Type type)
    {
        lock (preparations)
        {
            return preparations.TryGetValue((key, type), out var running) ? running : preparations[(key, type)] = new(progress =>
            {
                try
                {
                    Prepare(key, type, progress);
                }
                finally
                {
                    lock (preparations)
                        preparations.Remove((key, type));
                }
            });
        }
    }

    // Nothing of this may be on the stack while garbage is collected.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Loosen(int spared)
    {
        foreach (var bundle in open.Append(BuiltIn))
            bundle.Loosen(spared);
    }

    private int Tighten() => open.Append(BuiltIn).Sum(bundle => bundle.Tighten());

    /// <summary>Does everything for an asset that other threads can do.</summary>
    internal void Prepare(string key, Type type, Action<float> progress)
    {
        Interlocked.Increment(ref preparing);
        try { PrepareAll(key, type, progress); }
        finally { Interlocked.Decrement(ref preparing); }
    }

    private void PrepareAll(string key, Type type, Action<float> progress)
    {
        var files = new List<(BundleEntry Entry, Type Type)>();
        var seen = new HashSet<(string, Type)>();
        var next = new Queue<(string Key, Type Type)>([(key, type)]);
        while (!isClosing && next.TryDequeue(out var link))
        {
            if (!seen.Add(link) || Find(link.Key) is not { } entry)
                continue;
            if (entry.Kind == EntryKind.File)
                files.Add((entry, link.Type));
            foreach (var further in entry.Prepare())
                next.Enqueue(further);
        }
        var done = 0;
        // In their order: what the asset itself names before what that leads to. One processor stays free for the frames that go on meanwhile.
        Parallel.ForEach(Partitioner.Create(files, EnumerablePartitionerOptions.NoBuffering), new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1) }, file =>
        {
            if (isClosing)
                return;
            file.Entry.Get(file.Type);
            progress(Interlocked.Increment(ref done) / (float)files.Count);
        });
    }

    internal void Remove(Bundle bundle)
    {
        lock (changing)
            open = [.. open.Where(other => other != bundle)];
        bundle.Home = null;
    }

    internal void Close()
    {
        // Whoever is reading a file comes to its end, and who was about to begin finds nothing to do.
        isClosing = true;
        SpinWait.SpinUntil(() => Volatile.Read(ref preparing) == 0);
        foreach (var bundle in open)
            bundle.Unload();
        BuiltIn.Unload();
    }

    private Bundle? Known(string path)
    {
        path = Path.GetFullPath(path);
        return Array.Find(open, bundle => bundle.FilePath == path);
    }

    private Bundle? Join(Bundle? bundle)
    {
        if (bundle is null || bundle.Home == this)
            return bundle;
        lock (changing)
        {
            // Somebody else may have opened the same file meanwhile.
            if (bundle.FilePath != "" && Known(bundle.FilePath) is { } known)
            {
                bundle.Unload();
                return known;
            }
            bundle.Home = this;
            open = [.. open, bundle];
        }
        return bundle;
    }

    private static Bundle? Read(string path)
    {
        SafeFileHandle? file = null;
        try
        {
            path = Path.GetFullPath(path);
            file = File.OpenHandle(path);
            return new(path, file);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            file?.Dispose();
            EngineConsole.Error($"{path} can't be opened as a bundle: {e.Message}");
            return null;
        }
    }
}

/// <summary>
/// Knows where every asset is, whether its bundle is open or not, and which assets stand in for others. Any thread may ask.
/// </summary>
public interface IAssetSource
{
    IEnumerable<string> Keys { get; }

    /// <summary>The key of the asset that is shown for this one: the same, unless something replaces it; null when it is switched off.</summary>
    string? Resolve(string key);

    /// <summary>The open bundle that holds exactly this key; null when there is none.</summary>
    Bundle? Open(string key);
}
