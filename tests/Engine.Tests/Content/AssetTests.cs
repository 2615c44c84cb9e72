using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Engine.Tests.Content;

public sealed class AssetLifeTests : IDisposable
{
    private static readonly byte[] dot = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    private readonly World world = new();
    private readonly ContentFolder content = new();

    public AssetLifeTests() => content
        .Write("bundles.yaml", "faces: ~/Faces")
        .Write("~/Faces/a.png", dot)
        .Write("~/Faces/b.png", dot)
        .Write("~/Face.prefab", "Image: ~/Faces/a.png")
        .Open(world);

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    [Fact]
    public void What_nobody_uses_is_given_up_and_read_again()
    {
        var (template, picture) = Look();
        var shown = Copy();

        // Lately asked for: the next screen may want it.
        Assert.Equal(0, world.Assets.Release());
        Assert.True(picture.IsAlive);
        for (var screens = 0; screens < 4; screens++)
        {
            world.Step();
            world.Assets.Release();
        }
        Assert.False(template.IsAlive);
        Assert.False(picture.IsAlive);

        Assert.Same(shown, world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png"));
        Assert.Same(shown, Copy());
        Assert.NotNull(world.Assets.Get<Texture>("Assets/BuildSource/Faces/b.png"));
        Assert.True(world.Assets.Release(recent: true) > 0);

        // What a method has touched may count as used until it ends.
        [MethodImpl(MethodImplOptions.NoInlining)]
        Sprite? Copy() => world.Assets.Get<SceneObject>("Assets/BuildSource/Face.prefab")!.Instantiate().Get<Image>()!.Sprite;

        [MethodImpl(MethodImplOptions.NoInlining)]
        (WeakReference, WeakReference) Look() => (
            new(world.Assets.Get<SceneObject>("Assets/BuildSource/Face.prefab")),
            new(world.Assets.Get<Sprite>("Assets/BuildSource/Faces/b.png")!.Texture));
    }

    [Fact]
    public void What_many_windows_leave_behind_goes_while_the_scene_lasts()
    {
        var left = Look("b");
        var shown = world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png");
        for (var times = 0; times < 3; times++)
        {
            world.Assets.ReleaseLater();
            GC.Collect();
        }
        Assert.False(left.IsAlive);
        Assert.Same(shown, world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png"));
        Assert.NotNull(world.Assets.Get<Sprite>("Assets/BuildSource/Faces/b.png"));

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Look(string face) => new(world.Assets.Get<Sprite>($"Assets/BuildSource/Faces/{face}.png"));
    }

    [Fact]
    public void Pixels_stay_where_they_are_drawn()
    {
        var texture = world.Assets.Get<Texture>("Assets/BuildSource/Faces/a.png")!;
        var before = texture.Pixels;
        texture.Take().Dispose();
        Assert.NotSame(before, texture.Pixels);
        Assert.Equal(before, texture.Pixels);

        // What somebody painted can't be read again.
        texture.Pixels![0] ^= 1;
        texture.Changed(0, 0, 1, 1);
        texture.Take().Dispose();
        Assert.NotEqual(before, texture.Pixels);
    }

    [Fact]
    public void Large_pictures_that_nobody_draws_wait_in_their_files()
    {
        using var folder = new ContentFolder();
        var texture = OpenLarge(folder);
        Assert.True(texture.IsReadAhead);
        for (var frame = 0; frame < 400; frame++)
            world.Step();
        Assert.False(texture.IsReadAhead);
        using var picture = texture.Take();
        Assert.Equal((600 * 600 * 4, 200), (picture.Bytes.Length, picture.Bytes[0]));
    }

    [Fact]
    public void A_picture_that_rests_is_read_again_for_who_draws_it()
    {
        using var folder = new ContentFolder();
        var texture = OpenLarge(folder);
        texture.Take().Dispose();
        var held = new MemoryStream();
        texture.Device = held;

        texture.Rest();
        Assert.Equal((false, null), (held.CanRead, texture.Device));
        world.Complete(texture.ReadAhead());
        using var picture = texture.Take();
        Assert.Equal(200, picture.Bytes[0]);
    }

    private Texture OpenLarge(ContentFolder folder)
    {
        // A bitmap is the plainest picture: its size, and a colour for each pixel.
        var bitmap = new byte[54 + 600 * 600 * 3];
        bitmap.AsSpan(54).Fill(200);
        "BM"u8.CopyTo(bitmap);
        (bitmap[10], bitmap[14], bitmap[26], bitmap[28]) = (54, 40, 1, 24);
        BinaryPrimitives.WriteInt32LittleEndian(bitmap.AsSpan(18), 600);
        BinaryPrimitives.WriteInt32LittleEndian(bitmap.AsSpan(22), 600);
        folder.Write("bundles.yaml", "faces: ~/Faces").Write("~/Faces/large.png", bitmap).Open(world);
        return world.Assets.Get<Texture>("Assets/BuildSource/Faces/large.png")!;
    }

    [Fact]
    public void A_known_asset_is_found_without_garbage()
    {
        Assert.NotNull(world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png"));
        Assert.NotNull(world.Assets.Get<Image>("Assets/BuildSource/Face.prefab"));
        Assert.Equal(0, Allocation.Of(() =>
        {
            world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png");
            world.Assets.Get<Image>("Assets/BuildSource/Face.prefab");
        }));
    }

    /// <summary>Puts the picture b in the place of a.</summary>
    private sealed class Swap(Assets assets) : IAssetSource
    {
        public IEnumerable<string> Keys => assets.Open.SelectMany(bundle => bundle.Keys);
        public string Resolve(string key) => key.Replace("/a.png", "/b.png", StringComparison.Ordinal);
        public Bundle? Open(string key) => assets.Open.FirstOrDefault(bundle => bundle.Keys.Contains(key));
    }

    [Fact]
    public void What_stands_in_for_an_asset_is_shown_everywhere()
    {
        world.Assets.Source = new Swap(world.Assets);
        var other = world.Assets.Get<Sprite>("Assets/BuildSource/Faces/b.png");
        Assert.Same(other, world.Assets.Get<Sprite>("Assets/BuildSource/Faces/a.png"));
        Assert.Same(other, world.Assets.Get<Image>("Assets/BuildSource/Face.prefab")!.Sprite);
    }

    [Fact]
    public void A_missing_picture_is_named_once_unless_there_is_something_else()
    {
        const string Missing = "Assets/BuildSource/Faces/nobody.png";
        var told = 0;
        EngineConsole.Written += Listen;
        Assert.Null(world.Assets.Find<Sprite>(Missing));
        Assert.Equal(0, told);
        Assert.Null(world.Assets.Get<Sprite>(Missing));
        Assert.Null(world.Assets.Get<Sprite>(Missing));
        EngineConsole.Written -= Listen;
        Assert.Equal(1, told);

        // Other tests write lines, too.
        void Listen(LineKind kind, string text, string? stack) => told += text.Contains(Missing, StringComparison.Ordinal) ? 1 : 0;
    }

    /// <summary>For a world that has closed.</summary>
    private sealed class Gone : IAssetSource
    {
        public IEnumerable<string> Keys => throw new InvalidOperationException();
        public string Resolve(string key) => throw new InvalidOperationException();
        public Bundle Open(string key) => throw new InvalidOperationException();
    }

    [Fact]
    public void What_was_to_be_read_when_the_world_closes_is_left_alone()
    {
        var closed = new World();
        closed.Assets.Source = new Gone();
        closed.Dispose();
        closed.Assets.Prepare("Assets/BuildSource/Faces/a.png", typeof(Sprite), static _ => { });
    }

    [Fact]
    public void Plain_files_are_assets_of_the_kind_that_is_asked_for()
    {
        var file = Path.Combine(content.Output, "picture.dat");
        File.WriteAllBytes(file, dot);
        var files = new Bundle("files", key => key == "Plain/picture.dat" ? file : null);
        world.Assets.Add(files);
        var sprite = world.Assets.Get<Sprite>("Plain/picture.dat")!;
        Assert.Equal((1, new Vector2(0.5f, 0.5f)), (sprite.PixelsPerUnit, sprite.Pivot));
        Assert.Same(sprite.Texture, files.Get<Texture>("Plain/picture.dat"));
        Assert.Equal(dot, files.Get<TextAsset>("Plain/picture.dat")!.Bytes);
        Assert.Null(files.Get<Texture>("Plain/missing.dat"));
    }
}

public sealed class AssetFileTests
{
    [Fact]
    public void One_file_serves_several_kinds_and_makes_each_once()
    {
        var picture = new AssetFile("Assets/Icons/dot.png", Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg=="));
        var sprite = picture.As<Sprite>();
        Assert.Same(sprite.Texture, picture.As<Texture>());
        Assert.Same(sprite, picture.As<Sprite>());
        Assert.Equal(("dot", "Assets/Icons/dot.png"), (sprite.Name, sprite.Key));
        Assert.Throws<InvalidDataException>(() => picture.As<TextAsset>());
    }

    [Fact]
    public void Text_files_lose_their_byte_order_mark()
    {
        var text = new AssetFile("Assets/names.txt", [0xEF, 0xBB, 0xBF, .. "青岚谷"u8]).As<TextAsset>();
        Assert.Equal("青岚谷", text.Text);
        Assert.Equal(12, text.Bytes.Length);
    }
}
