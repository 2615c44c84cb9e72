/*
 * Writes 20,000 small texts, packs them with the content build and opens an engine on the result,
 * once per process. The benchmarks then time loading known and missing assets, listing a folder,
 * reading the index and sending many requests at once. A lookup in a plain dictionary of the same
 * keys is the baseline.
 */
using ContentBuild;

namespace ResourcesBench;

/// <summary>A game with 20,000 assets in 200 folders.</summary>
[MemoryDiagnoser]
public class LoaderBenchmarks
{
    private const string Folder = "Assets/BuildSource/Folder100/", Known = Folder + "text50.txt";

    /// <summary>
    /// Static fields are initialized from top to bottom, and this order is needed: Open uses root,
    /// keys asks the loader that Open has set up, and table is made from keys.
    /// </summary>
    private static readonly string root = Directory.CreateTempSubdirectory("resources-bench").FullName;
    private static readonly World world = Open();
    private static readonly string[] keys = [.. ResourceLoader.GetAllAssets(static _ => true)];
    private static readonly Dictionary<string, string> table = keys.ToDictionary(static key => key);

    /// <summary>Once for all benchmarks that run in this process.</summary>
    private static World Open()
    {
        // The folder serves all benchmarks of the process, so it is deleted at exit and not in a
        // cleanup after one of them.
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(root, recursive: true);
        var packed = Path.Combine(root, "packed");
        KXBasicConfig.NoLogo = true;
        // Data and streaming assets both point to the folder that the build below fills.
        EngineHost.Use(new()
        {
            ProductName = "ResourcesBench", DataPath = packed, StreamingAssetsPath = packed, PersistentDataPath = Path.Combine(root, "files"),
            Platform = EnginePlatform.Linux,
        });
        KXFrameWork.Dynamic.CrossPlatform.Link();
        TolvarCenter.BootDefault();
        KXLogManagerConfig.UseDefaultMiniLogManager = true;

        // 200 folders of 100 texts each. Known is text 50 of folder 100, so smaller loops could
        // leave it out.
        for (var folder = 0; folder < 200; folder++)
        {
            var path = Directory.CreateDirectory(Path.Combine(root, $"content/Assets/BuildSource/Folder{folder}")).FullName;
            for (var text = 0; text < 100; text++)
                File.WriteAllText(Path.Combine(path, $"text{text}.txt"), "text");
        }
        // An exception here fails the static initialization of the class, so no benchmark runs on
        // content that was not built.
        if (!new Build(Path.Combine(root, "content"), AppContext.BaseDirectory, packed, Path.Combine(root, "state")).Run())
            throw new InvalidOperationException("The content has problems");

        var world = new World();
        ModFacade4App.IncludedMods = [];
        // Loads the known asset once in advance, so KnownAsset times a repeated load and not the
        // first.
        ResourceLoader.LoadAsset<TextAsset>(Known);
        return world;
    }

    /// <summary>Assets are loaded on one thread, and each benchmark may have another.</summary>
    [GlobalSetup]
    public void UseThisThread()
    {
        PlatformAware.ResetMainThreadId();
        world.Step();
    }

    [Benchmark(Baseline = true)] public object? LookUpInATable() => table.GetValueOrDefault(Known);
    [Benchmark] public TextAsset? KnownAsset() => ResourceLoader.LoadAsset<TextAsset>(Known);
    [Benchmark] public TextAsset? KnownAssetByTheEngine() => world.Assets.Get<TextAsset>(Known);
    /// <summary>
    /// Open writes no such file, so this times a request that finds nothing.
    /// </summary>
    [Benchmark] public TextAsset? MissingAsset() => ResourceLoader.LoadAsset<TextAsset>("Assets/BuildSource/none.txt");
    [Benchmark] public string ModOfAKey() => ModPathHelper.GetModNameFromAssetKey("Assets/ZelUser.Mod/qinglan#lantern_feast#1.0/ABS/text50.txt");
    [Benchmark] public string[] ListAFolder() => ResourceLoader.GetAllAssetsInFolder(Folder, topOnly: true, ".txt");
    /// <summary>
    /// Tests each key against the prefix, for comparison with ListAFolder. The slash at the end of
    /// Folder keeps out folders whose names only begin alike.
    /// </summary>
    [Benchmark] public string[] ListAFolderByLookingAtAllKeys() => [.. keys.Where(static key => key.StartsWith(Folder, StringComparison.Ordinal))];

    [Benchmark]
    public int ReadTheIndex()
    {
        // A new manager in each call makes LoadIndex start without an index from the call before,
        // and using disposes of it even after an exception.
        using var manager = new Disposing(new AssetBundleManager("Bench", noLog: true));
        manager.Of.LoadIndex();
        // The filter refuses each key, so none is collected.
        return manager.Of.GetAllAssets(static _ => false).Count();
    }

    /// <summary>Five of each: a hundred texts.</summary>
    [Benchmark]
    public TextAsset?[] FiveHundredRequestsAtOnce() => world.Complete(Task.WhenAll(
        Enumerable.Range(0, 500).Select(i => ResourceLoader.LoadAssetAsync<TextAsset>($"{Folder}text{i % 100}.txt"))));

    /// <summary>
    /// The manager's Dispose is called with a name, which a using statement cannot pass, so this
    /// wrapper does. The name is the one given to the constructor.
    /// </summary>
    private readonly struct Disposing(AssetBundleManager manager) : IDisposable
    {
        public AssetBundleManager Of => manager;
        public void Dispose() => manager.Dispose("Bench");
    }
}
