/*
 * Checks how the index that leads from an asset's key to its bundles is built and read. The tests
 * fill the Packed folder, through Pack or by writing an index by hand, and most then call Read,
 * which runs ABIndexLoader on that folder. The mod test writes its index into a mod's folder
 * instead and asks which mods are listed. The second class covers two other ways to assets: a
 * catalog bound by the program, and opening bundles by name.
 */
using System.Collections;
using Corvane.ResourceManager.Inner;
using Corvane.ResourceManager.ToBeRemoved;
using KXProtoBuf;
using MLib.Files;

namespace Resources.Tests;

public sealed class IndexTests : PackedGame
{
    /// <summary>
    /// The first row has dependencies and no Crc, the second a Crc of 7 and no dependencies.
    /// Sorting by Crc therefore gives back this very order, which the comparison of all forms
    /// relies on.
    /// </summary>
    private static readonly List<ResourceABPair> rows =
    [
        new() { ABName = "a.bundle", DepdentABNames = ["b.bundle", "c.bundle"], PathKey = "Assets/一.png" },
        new() { Crc = 7, ABName = "b.bundle", PathKey = "Assets/二.png" },
    ];

    [Fact]
    public void The_build_names_the_bundles_that_an_asset_needs()
    {
        Write("~/Faces/a.png", Dot);
        Write("~/Parts/face.prefab", "Image: ~/Faces/a.png");
        Write("~/Parts/two.prefab", "/A: {use: ~/Parts/face.prefab}");
        Pack();
        var index = Read();
        // The picture is reached over two steps: two.prefab uses face.prefab in its own bundle,
        // and that one shows a.png from the other. The asset's own bundle is in the list too, here
        // after the one it needs.
        Assert.Equal(["faces.bundle", "parts.bundle"], index[Key("~/Parts/two.prefab")].AllABNames);
        Assert.Equal(["faces.bundle"], index[Key("~/Faces/a.png")].AllABNames);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void All_forms_of_an_index_tell_the_same(int form)
    {
        Directory.CreateDirectory(Packed);
        // The third form is a deflated table that lies in the folder as a file of its own. The
        // first two are assets inside a bundle, so they have to go through the build.
        if (form == 3)
        {
            PSolo<IKnowCTProtobufTypes>.Bind(new NoRows());
            var plain = new MemoryStream();
            PSolo<IConfigTableService>.One!.SaveAnyListToNewVersionWithStrLib(plain, rows, EncodingType.None, null);
            File.WriteAllBytes(Path.Combine(Packed, KXEngineEnv.ResourceABIndexABNameV3), KXPackTool.DeflateZip(plain.ToArray()));
        }
        else
        {
            var (key, file) = form == 1
                ? (KXEngineEnv.ResourceABIndexFile, KXEngineEnv.ResourceABIndexABName)
                : (KXEngineEnv.ResourceABIndexFileV2, KXEngineEnv.ResourceABIndexABNameV2);
            // This replaces the bundle list of the base class, so the index asset gets a bundle to
            // itself. The added "x" sets its name apart from the index file's until it is moved
            // there.
            Write("bundles.yaml", $"{Path.GetFileNameWithoutExtension(file)}x: {key}");
            // The first form is a dictionary, whose keys must differ. Both paths have 12
            // characters, so adding Crc makes the keys 12 and 19.
            Write(key, form == 1
                ? DirectProtoBufTools.Serialize(rows.ToDictionary(static row => (uint)row.PathKey!.Length + row.Crc))
                : DirectProtoBufTools.Serialize(rows));
            Pack();
            // Takes away the file of this name that the build may have left, so that only the
            // handmade index can answer. For form 2 it also frees the target, as File.Move throws
            // if the file exists.
            File.Delete(Path.Combine(Packed, KXEngineEnv.ResourceABIndexABNameV2));
            File.Move(Path.Combine(Packed, Path.GetFileNameWithoutExtension(file) + "x.bundle"), Path.Combine(Packed, file));
        }
        var index = Read();
        // A dictionary promises no order, so the values are sorted before they are compared with
        // the rows.
        Assert.True(ResourceABPair.Equals(rows, [.. index.Values.OrderBy(static row => row.Crc)]));
    }

    /// <summary>
    /// A bundle name that climbs out of the mod's folder costs the mod its place in the list; it
    /// doesn't raise an exception.
    /// </summary>
    [Theory]
    [InlineData("a.bundle", true)]
    [InlineData("../../a.bundle", false)]
    public void The_index_of_a_mod_leads_to_its_own_bundles(string bundle, bool isFine)
    {
        const string Mod = "ab#out#1";
        Directory.CreateDirectory(Packed);
        PSolo<IKnowCTProtobufTypes>.Bind(new NoRows());
        var plain = new MemoryStream();
        PSolo<IConfigTableService>.One!.SaveAnyListToNewVersionWithStrLib(plain, [new ResourceABPair { PathKey = "a", ABName = bundle }], EncodingType.None, null);
        // The base class deletes only Packed when a test ends, so this test removes the mod's
        // folder itself.
        var folder = ModPathHelper.AllModDeployRoot.Sub(Mod);
        folder.Sub("_StreamingAssets").Sub(KXEngineEnv.ResourceABIndexABNameV3).WriteAllBytes(KXPackTool.DeflateZip(plain.ToArray()));
        Assert.Equal(isFine ? [Mod] : [], ModPathHelper.AllModNamesRuntimeAutoOrdered());
        folder.DelFolder();
    }

    [Fact]
    public void No_index_is_an_empty_one()
    {
        // The folder is there but empty. It has to exist, because Dispose deletes it and would
        // throw if it were missing.
        Directory.CreateDirectory(Packed);
        Assert.Empty(Read());
    }

    /// <summary>
    /// Names no types at all, so the tables here are written and read without any registered ones.
    /// </summary>
    private sealed class NoRows : IKnowCTProtobufTypes
    {
        public bool DisableBeanHotFix => true;
        public IEnumerable<Type> GetBaseBeanAllTypesStrictlyOrdered() => [];
        public List<Type> GetBaseBeanAllTypesStrictlyOrderedNew() => [];
    }

    /// <summary>
    /// Passes file name and inner key for the first two forms, a check for existence and a way from
    /// name to path. The third form's name isn't among the arguments; the loader knows it by
    /// itself.
    /// </summary>
    private static Dictionary<string, ResourceABPair> Read() => ABIndexLoader.Do(
        "测试", KXEngineEnv.ResourceABIndexABName, KXEngineEnv.ResourceABIndexFile, KXEngineEnv.ResourceABIndexABNameV2, KXEngineEnv.ResourceABIndexFileV2,
        static name => KXEngineEnv.InStreamingAssetsFolder(name).ExistsAsFile(), KXEngineEnv.InStreamingAssetsFolder);
}

public sealed class OtherSourceTests : PackedGame
{
    public OtherSourceTests()
    {
        Write("~/Faces/a.png", Dot);
        Write("~/Parts/face.prefab", "Image: ~/Faces/a.png");
        Pack();
    }

    private sealed class Catalog : ITarvelCtrl
    {
        public EngineObject? LoadAsset(Type type, string pathKey) => new TextAsset([1]) { Key = pathKey };
        public IEnumerator LoadCatalog(string filePath) => Array.Empty<object>().GetEnumerator();
        public void LoadCatalogSync(string filePath) { }
        public bool CatalogLoaded(string filePath, out bool success) => success = true;
    }

    /// <summary>
    /// Lists the only key that this manager takes from the catalog.
    /// </summary>
    private sealed class CatalogManager() : AssetBundleManager("目录")
    {
        protected override IReadOnlySet<string>? PrepareTarvelAssets() => new HashSet<string> { "Assets/a.txt" };
    }

    [Fact]
    public void A_program_may_bring_its_own_catalog()
    {
        Solo<ITarvelCtrl>.Bind(new Catalog());
        var manager = new CatalogManager();
        // The catalog would answer any key with the byte 1, but it is asked only for listed ones.
        // The packed picture gives null below, so this manager doesn't turn to the bundles either.
        Assert.Equal([1], manager.LoadBytes("Assets/a.txt"));
        Assert.Equal(["Assets/a.txt"], manager.GetAllAssets(static _ => true));
        Assert.Null(manager.LoadBytes(Key("~/Faces/a.png")));
        manager.Dispose("测试");
        // Of three keys one remains: the entry with "[part]" and the one outside the mod folder
        // are dropped.
        Assert.Equal(["Assets/ZelUser.Mod/ab#c#1/a.png"], KXAddressableUtils.LoadKeys(
            """{"m_Keys": ["Assets/ZelUser.Mod/ab#c#1/a.png", "Assets/ZelUser.Mod/ab#c#1/a.png[part]", "Assets/b.png"]}"""));
    }

    [Fact]
    public void Old_code_opens_bundles_by_name_and_disturbs_nobody()
    {
        var loader = SmartABLoader.Instance;
        var got = new List<SceneObject?>();
        foreach (var name in new[] { "face", "none", "face" })
            loader.LoadGameObjectFromABAsync("Parts.bundle", name, null, (template, _) => got.Add(template));
        // Answers arrive while the world steps. The unknown name is answered too, with null, or
        // this loop would never end.
        while (got.Count < 3)
            World.Step();
        var template = ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab"));
        Assert.Equal([template, null, template], got);

        loader.UnloadAllAssetBundles(unloadAllLoadedObjects: true);
        Assert.True(template.IsGone());
        // What is loaded inside this scope is closed with it, which the check of open bundles
        // after it shows. The last line proves that the prefab can still be loaded again.
        using (SmartABCacheCleaner.NewInstance)
            Assert.False(ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab")).IsGone());
        Assert.DoesNotContain(World.Assets.Open, static bundle => bundle.Name == "parts.bundle");
        Assert.False(ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab")).IsGone());
    }
}
