/*
 * Tests ResourceLoader from the first request to shutdown: shared objects, joined loads, folder
 * lists, overrides, plain files, unloading and restarts. The constructor writes a few assets, a
 * test may add its own, and Pack then puts them where the loader looks. The loader starts with the
 * first request, so files that it reads at its start, such as overrides, must be in place before
 * that. World.Complete drives asynchronous loads to their end. Many checks compare references,
 * since the point is that ResourceLoader and World.Assets hand out one and the same object.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Resources.Tests;

public sealed class LoadingTests : PackedGame
{
    /// <summary>Counts how often each of them is made.</summary>
    public sealed class Recipe : Asset
    {
        /// <summary>
        /// Shared by all recipes and therefore by all tests of this class, so the constructor
        /// clears it.
        /// </summary>
        public static readonly ConcurrentDictionary<string, int> Made = [];

        public string Title
        {
            get;
            set
            {
                field = value;
                // A load sets Title once, so the count under a title is the number of times that
                // recipe was made. A second load of the same file would make it 2.
                Made.AddOrUpdate(value, 1, static (_, count) => count + 1);
            }
        } = "";

        public Sprite? Face { get; set; }
    }

    /// <summary>
    /// xUnit makes a new instance for each test, so each begins with these files and an empty
    /// count. Nothing is packed yet, which lets a test write more before it calls Pack.
    /// </summary>
    public LoadingTests()
    {
        Recipe.Made.Clear();
        Write("~/Faces/a.png", Dot);
        Write("~/Parts/face.prefab", "Image: ~/Faces/a.png");
        Write("~/Parts/note.txt", "笔记");
        Write("~/Parts/deep/other.txt", "另一个");
        Write("~/Parts/deep/data.bytes", [1, 2, 3]);
    }

    [Fact]
    public void Everybody_finds_the_same_object_under_a_key()
    {
        Pack();
        var face = ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/a.png"));
        Assert.NotNull(face);
        Assert.Same(face, World.Assets.Get<Sprite>(Key("~/Faces/a.png")));
        Assert.Same(face, ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab"))!.Get<Image>()!.Sprite);
        // One key serves several types: asked for a Texture, it gives the very texture that the
        // sprite uses.
        Assert.Same(face.Texture, World.Complete(ResourceLoader.LoadAssetAsync<Texture>(Key("~/Faces/a.png"))));
        // Here the key is that of a bundle's folder, not of an asset. The next line picks one
        // asset out of it by its name without extension.
        Assert.Same(face, Assert.Single(ResourceLoader.LoadAllAssetsInAB<Sprite>(Key("~/Faces"))));
        Assert.Same(face, Assert.Single(ResourceLoader.LoadAssetSubAstSprite(Key("~/Faces"), "a")));

        Assert.Equal("笔记", ResourceLoader.LoadText(Key("~/Parts/note.txt")));
        Assert.Equal([1, 2, 3], ResourceLoader.LoadBytes(Key("~/Parts/deep/data.bytes")));
        // An asset of another type gives null, not an exception.
        Assert.Null(ResourceLoader.LoadAsset<Sprite>(Key("~/Parts/note.txt")));
        // Keys are case-sensitive, whatever the file system does.
        Assert.Null(ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/A.png")));
        Assert.Empty(ResourceLoader.LoadAllAssetsInAB<Sprite>(Key("~/Nothing")));
        // Templates have a way of their own, LoadPrefabCached. Asking for one as a plain asset
        // counts as a mistake in the calling code and throws.
        Assert.Throws<AppCodeBugException>(() => ResourceLoader.LoadAsset<SceneObject>(Key("~/Parts/face.prefab")));
    }

    [Fact]
    public void Five_hundred_requests_at_once_are_one_load_each_and_all_get_an_answer()
    {
        for (var i = 0; i < 20; i++)
            Write($"~/Recipes/{i}.asset", $"{{class: Recipe, Title: r{i}, Face: ~/Faces/a.png}}");
        Pack();
        // Elsewhere the first request starts the loader; here it is running before the burst.
        ResourceLoader.AutoStartIf();

        // Request i asks for recipe i % 20, so each of the 20 files is asked for 20 times, and
        // recipes[3] below is number 3.
        var good = Enumerable.Range(0, 400).Select(i => ResourceLoader.LoadAssetAsync<Recipe>(Key($"~/Recipes/{i % 20}.asset"))).ToList();
        // Half of these name a text where a sprite is wanted, the other half a file that doesn't
        // exist. Both kinds must end with null, or WhenAll would never finish or would throw.
        var bad = Enumerable.Range(0, 100).Select(i => ResourceLoader.LoadAssetAsync<Sprite>(Key(i % 2 == 0 ? "~/Parts/note.txt" : "~/Faces/none.png"))).ToList();
        // The world hasn't been driven since the requests, so the progress must not claim to be
        // complete.
        Assert.InRange(ResourceLoaderStatus.AsyncLoadPercent, 0, 0.99f);
        // Who can't wait gets the same.
        var now = ResourceLoader.LoadAsset<Recipe>(Key("~/Recipes/3.asset"));
        var recipes = World.Complete(Task.WhenAll(good));
        Assert.All(World.Complete(Task.WhenAll(bad)), Assert.Null);

        // Four hundred answers hold only 20 different objects, and each was made once, even number
        // 3, which was also loaded synchronously in between.
        Assert.Equal(20, recipes.Distinct().Count());
        Assert.All(recipes, recipe => Assert.NotNull(recipe!.Face));
        Assert.Same(now, recipes[3]);
        Assert.Equal(20, Recipe.Made.Count);
        Assert.All(Recipe.Made, made => Assert.Equal(1, made.Value));
        // Failed loads count as finished too: one that stayed listed would show in the dump.
        Assert.Equal(1, ResourceLoaderStatus.AsyncLoadPercent);
        Assert.Equal("", ResourceLoaderStatus.DumpAsyncLoading());
    }

    [Fact]
    public void All_assets_of_a_bundle_are_one_load_with_one_share_in_the_progress()
    {
        for (var i = 0; i < 3; i++)
            Write($"~/Recipes/{i}.asset", $"{{class: Recipe, Title: r{i}}}");
        Pack();
        ResourceLoader.WarmupAB(Key("~/Recipes/0.asset"));

        var all = ResourceLoader.LoadAllAssetsInABAsync<Recipe>(Key("~/Recipes"), weight: 5);
        var again = ResourceLoader.LoadAllAssetsInABAsync<Recipe>(Key("~/Recipes"));
        // Two requests for the same folder make one line in the dump, as the second joins the
        // first.
        Assert.Single(ResourceLoaderStatus.DumpAsyncLoading().Split("\r\n"));
        // Nobody can close what is being read.
        ResourceLoader.UnloadAllExcept("测试");
        // The assets come in the order of their names, and the unloading in between hasn't harmed
        // the load.
        Assert.Equal(["r0", "r1", "r2"], World.Complete(all).Select(static recipe => recipe.Title));
        Assert.Equal(World.Complete(all), World.Complete(again));
    }

    [Fact]
    public void A_known_asset_is_found_without_garbage()
    {
        Pack();
        // The keys are built beforehand, because Key makes new strings and these would be counted.
        var (picture, template) = (Key("~/Faces/a.png"), Key("~/Parts/face.prefab"));
        // Only loading is measured, and all three ways to a known asset must allocate nothing.
        Assert.Equal(0, Allocation.Of(() =>
        {
            ResourceLoader.LoadAsset<Sprite>(picture);
            ResourceLoader.LoadPrefabCached(template);
            World.Assets.Get<Sprite>(picture);
        }));
    }

    [Fact]
    public void A_manager_knows_which_bundles_it_has_opened()
    {
        Pack();
        var (manager, key) = (new AssetBundleManager("测试"), Key("~/Parts/face.prefab"));
        // Asking the cache opens nothing: it says false until this manager has loaded the bundle
        // itself.
        Assert.False(manager.TryLoadABFromCache(key, out _));
        Assert.Empty(manager.CloneCachedABDevOnly());

        var bundle = World.Complete(manager.LoadABCachedByPathAsync(key));
        Assert.True(manager.TryLoadABFromCache(key, out var known));
        Assert.Same(bundle, known);
        Assert.Contains(manager.CloneCachedABDevOnly().Values, hot => hot.AB == bundle);

        // An empty list keeps nothing, so the bundle is closed and forgotten.
        manager.UnloadAllExcept([]);
        Assert.False(manager.TryLoadABFromCache(key, out _));
        // The manager was made here and isn't the loader's own, so the test has to dispose of it.
        manager.Dispose("测试");
    }

    [Fact]
    public void Folders_list_their_assets()
    {
        Pack();
        // Only texts are listed, so data.bytes is missing although it lies in the same folder. The
        // next line shows that a slash at the end of the folder changes nothing.
        Assert.Equal([Key("~/Parts/deep/other.txt"), Key("~/Parts/note.txt")], ResourceLoader.GetAllTextAssetPathsInFolder(Key("~/Parts"), topOnly: false));
        Assert.Equal([Key("~/Parts/note.txt")], ResourceLoader.GetAllTextAssetPathsInFolder(Key("~/Parts/"), topOnly: true));
        Assert.Equal(["另一个"], ResourceLoader.GetAllTextsInFolder(Key("~/Parts/deep"), topOnly: true).Select(static text => text.Value));
        // "~/Par" is the beginning of "~/Parts" but no folder, so matching must stop at whole
        // folder names.
        Assert.Empty(ResourceLoader.GetAllAssetsInFolder(Key("~/Par"), topOnly: false, ".txt"));
        Assert.Single(World.Complete(ResourceLoader.LoadAllAssetEasyAsync<Sprite>(Key("~/Faces"), topOnly: true)));
    }

    [Fact]
    public void What_is_replaced_or_switched_off_is_so_for_everybody()
    {
        Write("~/Faces/b.png", Dot);
        Write("~/Faces/c.png", Dot);
        Pack();
        // Three cases in one: c is switched off, a leads to b, and d leads to b though no such
        // asset was packed.
        var own = new ResourceOverrideInfo { Deleted = [Key("~/Faces/c.png")], Forwarded = { [Key("~/Faces/a.png")] = Key("~/Faces/b.png"), [Key("~/New/d.png")] = Key("~/Faces/b.png") } };
        // Must be written after Pack, which creates the folder, and before the first load, which
        // starts the loader.
        File.WriteAllBytes(Path.Combine(Packed, "kxframework_overrides.bytes"), KXPackTool.DeflateZip(KXProtoBuf.DirectProtoBufTools.Serialize(own)));

        var b = ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/b.png"));
        Assert.NotNull(b);
        Assert.Same(b, ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/a.png")));
        Assert.Same(b, ResourceLoader.LoadAsset<Sprite>(Key("~/New/d.png")));
        // The prefab was packed with a reference to a, and still shows b: references inside
        // bundles are redirected as well.
        Assert.Same(b, World.Assets.Get<Image>(Key("~/Parts/face.prefab"))!.Sprite);
        Assert.Null(ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/c.png")));
        Assert.Null(World.Assets.Get<Sprite>(Key("~/Faces/c.png")));
        Assert.False(ResourceLoader.ExistPath(Key("~/Faces/c.png")));
        // A redirected asset is listed under its own key, a deleted one not at all. The next line
        // shows that an added key even brings its folder into being.
        Assert.Equal([Key("~/Faces/a.png"), Key("~/Faces/b.png")], ResourceLoader.GetAllAssetsInFolder(Key("~/Faces"), topOnly: false, ".png"));
        Assert.Equal([Key("~/New/d.png")], ResourceLoader.GetAllAssetsInFolder(Key("~/New"), topOnly: false, ".png"));
    }

    [Fact]
    public void What_cant_be_read_replaces_nothing()
    {
        Pack();
        // The text is no picture, so the replacement exists in the archive but can't be loaded as
        // a sprite.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Packed, "res")).FullName, "b.png"), "damaged");
        new KXFastZip().Zip(Path.Combine(Packed, "res"), Path.Combine(Packed, "kxframework_res.bytes"), null);
        var a = Key("~/Faces/a.png");
        ResourceLoader.SetAssetBundleManagerDevOnly(new FowardableABManager(AssetBundleManager.InnerABM, new Dictionary<string, string> { [a] = "Assets/ZelUser.RES/b.png" }));
        // The failed replacement falls back to the packed asset, both for a reference in a prefab
        // and for a direct request.
        Assert.Equal(a, World.Assets.Get<Image>(Key("~/Parts/face.prefab"))!.Sprite?.Key);
        Assert.Equal(a, World.Assets.Get<Sprite>(a)?.Key);
    }

    [Fact]
    public void Templates_show_what_is_there_after_a_restart()
    {
        Write("~/Faces/b.png", Dot);
        Pack();
        var (a, b) = (Key("~/Faces/a.png"), Key("~/Faces/b.png"));
        ResourceLoader.SetAssetBundleManagerDevOnly(new FowardableABManager(AssetBundleManager.InnerABM, new Dictionary<string, string> { [a] = b }));
        Assert.Equal(b, Shown());
        // The redirection is gone after this, even with keepABM: true, and resetting twice does no
        // harm. The template has to be made anew, since the cached one shows b.
        ResourceLoader.Reset("测试", keepABM: true);
        ResourceLoader.Reset("测试", keepABM: true);
        Assert.Equal(a, Shown());

        // What a method has touched may count as used until it ends.
        [MethodImpl(MethodImplOptions.NoInlining)]
        string Shown() => ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab"))!.Get<Image>()!.Sprite!.Key;
    }

    [Fact]
    public void Plain_files_come_from_their_archive_and_from_nowhere_else()
    {
        Pack();
        var files = Directory.CreateDirectory(Path.Combine(Packed, "res"));
        File.WriteAllText(Path.Combine(files.FullName, "help.txt"), "帮助");
        File.WriteAllBytes(Path.Combine(files.FullName, "dot.dat"), Dot);
        // What lies in this archive is found under Assets/ZelUser.RES/, with its path in the
        // archive behind it.
        new KXFastZip().Zip(files.FullName, Path.Combine(Packed, "kxframework_res.bytes"), null);

        Assert.Equal("帮助", ResourceLoader.LoadText("Assets/ZelUser.RES/help.txt"));
        // The file holds a picture under the extension .dat and still becomes a sprite, so the
        // extension doesn't decide.
        var sprite = ResourceLoader.LoadAsset<Sprite>("Assets/ZelUser.RES/dot.dat");
        Assert.Equal(1, sprite!.PixelsPerUnit);
        Assert.Same(sprite, World.Assets.Get<Sprite>("Assets/ZelUser.RES/dot.dat"));
        Assert.Contains("Assets/ZelUser.RES/help.txt", ResourceLoader.GetAllAssets(static _ => true));
        Assert.Null(ResourceLoader.LoadText("Assets/ZelUser.RES/none.txt"));
        // A missing file gives null, but a path that leaves the folder throws.
        Assert.Throws<Exception>(() => ResourceLoader.LoadText("Assets/ZelUser.RES/../../secret.txt"));
        // The neighbour's name also begins with "RES", so comparing the mere beginning of the path
        // wouldn't be enough.
        Assert.Throws<Exception>(() => ResourceLoader.LoadText("Assets/ZelUser.RES/../RES of others/secret.txt"));
    }

    [Fact]
    public void Bundles_are_there_even_if_plain_files_cannot_be_unpacked()
    {
        Pack();
        File.WriteAllText(Path.Combine(Packed, "kxframework_res.bytes"), "damaged");
        Assert.Equal("笔记", ResourceLoader.LoadText(Key("~/Parts/note.txt")));
        // With a damaged archive its files count as missing, while the bundles go on working.
        Assert.Null(ResourceLoader.LoadText("Assets/ZelUser.RES/help.txt"));
    }

    [Fact]
    public void Closing_bundles_takes_what_came_out_of_them_and_a_load_on_its_way_still_ends()
    {
        Pack();
        var face = ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/a.png"))!;
        var template = ResourceLoader.LoadPrefabCached(Key("~/Parts/face.prefab"))!;
        // Keeping the prefab also keeps the bundle of the picture it needs, so both objects live
        // on.
        ResourceLoader.UnloadAllExcept("测试", Key("~/Parts/face.prefab"));
        Assert.False(template.IsGone() || face.IsGone());
        // The text lies in the parts bundle and needs no picture, so now the faces bundle is
        // closed and its sprite goes with it.
        ResourceLoader.UnloadAllExcept("测试", Key("~/Parts/note.txt"));
        Assert.True(face.IsGone());
        Assert.NotSame(face, ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/a.png")));

        // The shutdown comes while this load is under way. Only its ending is checked, not its
        // result; a task left open would keep World.Complete waiting.
        var late = ResourceLoader.LoadAssetAsync<Sprite>(Key("~/Faces/a.png"));
        ResourceLoader.ShutDown("测试", keepABM: false);
        World.Complete(late);
        // After a full shutdown the next request starts the loader again.
        Assert.NotNull(ResourceLoader.LoadAsset<Sprite>(Key("~/Faces/a.png")));
    }

    [Fact]
    public void A_start_that_failed_can_be_tried_again()
    {
        Pack();
        var index = Path.Combine(Packed, KXEngineEnv.ResourceABIndexABNameV2);
        var whole = File.ReadAllBytes(index);
        // The damage is done before the first request, because the index is read at the loader's
        // start.
        File.WriteAllText(index, "damaged");
        Assert.Throws<InvalidDataException>(() => ResourceLoader.LoadText(Key("~/Parts/note.txt")));
        File.WriteAllBytes(index, whole);
        // The failure isn't remembered: with the index whole again, the same request starts the
        // loader anew and succeeds.
        Assert.Equal("笔记", ResourceLoader.LoadText(Key("~/Parts/note.txt")));
    }

    [Fact]
    public void A_scene_is_found_with_and_without_its_extension()
    {
        Write("Assets/Scenes/Yard.scene", "/Tree: {}");
        Pack();
        // The file is Yard.scene, but the path is given without the extension. Below, the bare
        // name is enough.
        World.Complete(ResourceLoader.LoadSceneAsync("Assets/Scenes/Yard"));
        Assert.Equal("Yard", World.Scenes.Active.Name);
        Assert.Equal("Yard", World.Scenes.Load("Yard").Result!.Name);
    }
}
