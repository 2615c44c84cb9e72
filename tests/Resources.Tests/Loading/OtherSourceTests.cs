/*
 * Tests two ways to assets beside the usual loader: a catalog that the program binds itself, and
 * SmartABLoader, which opens bundles by name and answers through callbacks. Both tests share a
 * picture and a prefab, which the constructor packs before the first load. The second one also
 * checks that closing bundles leaves the normal loader able to load again.
 */
using System.Collections;
using Corvane.ResourceManager.Inner;
using Corvane.ResourceManager.ToBeRemoved;

namespace QinglanValley.Tests;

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
    /// Puts a single key under the catalog's care.
    /// </summary>
    private sealed class CatalogManager() : AssetBundleManager("目录")
    {
        protected override IReadOnlySet<string>? PrepareTarvelAssets() => new HashSet<string> { "Assets/a.txt" };
    }

    [Fact]
    public void A_program_may_bring_its_own_catalog()
    {
        // Bound before the manager is made, so that the catalog is there when it is first asked.
        Solo<ITarvelCtrl>.Bind(new Catalog());
        var manager = new CatalogManager();
        Assert.Equal([1], manager.LoadBytes("Assets/a.txt"));
        Assert.Equal(["Assets/a.txt"], manager.GetAllAssets(static _ => true));
        // This key is in a bundle but not in the catalog's list, and the manager finds nothing.
        Assert.Null(manager.LoadBytes(Key("~/Faces/a.png")));
        manager.Dispose("测试");
        // Keeps the whole asset of a mod and leaves out its "[part]" and the asset outside the mod
        // folder.
        Assert.Equal(["Assets/ZelUser.Mod/ab#c#1/a.png"], KXAddressableUtils.LoadKeys(
            """{"m_Keys": ["Assets/ZelUser.Mod/ab#c#1/a.png", "Assets/ZelUser.Mod/ab#c#1/a.png[part]", "Assets/b.png"]}"""));
    }

    [Fact]
    public void Old_code_opens_bundles_by_name_and_disturbs_nobody()
    {
        var loader = SmartABLoader.Instance;
        var got = new List<SceneObject?>();
        // The capital P still finds parts.bundle. A name that isn't in it is answered with null,
        // so three answers arrive, in the order of the requests.
        foreach (var name in new[] { "face", "none", "face" })
            loader.LoadGameObjectFromABAsync("Parts.bundle", name, null, (template, _) => got.Add(template));
        while (got.Count < 3)
            World.Step();
        var template = ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab"));
        Assert.Equal([template, null, template], got);

        loader.UnloadAllAssetBundles(unloadAllLoadedObjects: true);
        Assert.True(template.IsGone());
        // The prefab loads normally in here, and its bundle is closed again when the scope ends.
        using (SmartABCacheCleaner.NewInstance)
            Assert.False(ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab")).IsGone());
        Assert.DoesNotContain(World.Assets.Open, static bundle => bundle.Name == "parts.bundle");
        Assert.False(ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab")).IsGone());
    }
}
