/*
 * Gives each test a world, a folder for source assets and the means to pack them to where the
 * loader looks. A test writes files with Write, calls Pack once all are there, and only then
 * loads, as the first load reads the packed index.
 */
using Engine.Tests.Content;

namespace Resources.Tests;

/// <summary>A game with a few assets of its own, packed as it is shipped, and a loader that hasn't started.</summary>
public class PackedGame : IDisposable
{
    protected static readonly byte[] Dot = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    private readonly ContentFolder content = new();

    public PackedGame()
    {
        PlatformAware.ResetMainThreadId();
        TolvarCenter.BootDefault();
        KXFrameWork.Dynamic.ConfigTable.Link();
        Solo<IKnowPoolHolderType, KnowPoolHolderTypes>.Bind();
        World = new();
        ModFacade4App.IncludedMods = [];
        // Two bundles, one for each folder; a test may write this file anew before packing.
        content.Write("bundles.yaml", "faces: ~/Faces\nparts: ~/Parts");
    }

    protected World World { get; }
    protected static string Packed => KXEngineEnv.StreamingAssetsPath;

    public virtual void Dispose()
    {
        // The loader goes first, while the world and the packed files that it uses still exist.
        ResourceLoader.ShutDown("测试结束", keepABM: false);
        World.Dispose();
        content.Dispose();
        // Throws if the folder is missing, so a test that doesn't call Pack has to create it.
        Directory.Delete(Packed, recursive: true);
    }

    /// <summary>"~/" is Assets/BuildSource/.</summary>
    protected static string Key(string shortKey) => shortKey.Replace("~/", "Assets/BuildSource/", StringComparison.Ordinal);

    protected void Write(string key, string text) => content.Write(key, text);
    protected void Write(string key, byte[] bytes) => content.Write(key, bytes);

    protected void Pack()
    {
        content.Build();
        Directory.CreateDirectory(Packed);
        foreach (var file in Directory.GetFiles(content.Output))
            File.Copy(file, Path.Combine(Packed, Path.GetFileName(file)), overwrite: true);
    }
}
