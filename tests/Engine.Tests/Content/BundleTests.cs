/*
 * Builds small content folders into bundles, opens them in a World and checks that assets are
 * shared, find each other, and go or stay when their bundle is unloaded. xunit makes a new
 * BundleTests for each test, so world, folder and console lines aren't shared between tests; Pack
 * writes and builds the content that several of them start from. HostileContentTests goes without
 * a build: it puts packed records, bundle tables, pictures and sounds together by hand and gives
 * them straight to the readers, which must throw InvalidDataException or pass over what they may
 * not create.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Engine.Tests.Content;

public sealed class BundleTests : IDisposable
{
    private static readonly byte[] dot = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");

    private readonly World world = new();
    private readonly ContentFolder content = new();
    /// <summary>
    /// Filled by Listen on whichever thread writes a line, so reading and adding both hold the lock
    /// on this list.
    /// </summary>
    private readonly List<string> lines = [];

    public BundleTests() => EngineConsole.Written += Listen;

    public void Dispose()
    {
        // The event belongs to EngineConsole and outlives the test: without this it would keep the
        // instance alive and go on filling its list.
        EngineConsole.Written -= Listen;
        world.Dispose();
        content.Dispose();
    }

    // Other tests write lines too, on other threads.
    private void Listen(LineKind kind, string text, string? stack)
    {
        lock (lines)
            lines.Add(text);
    }

    /// <summary>
    /// Lines of other tests land in the list too, so a count means something only when the part is
    /// special to this test, such as a path in its own temporary folder.
    /// </summary>
    private int Count(string part)
    {
        lock (lines)
            return lines.Count(line => line.Contains(part, StringComparison.Ordinal));
    }

    /// <summary>
    /// Name hides Asset.Name, so an object has two: the one the content sets, and the asset's own,
    /// which comes from its file. For a.asset they are 甲 and a.
    /// </summary>
    public sealed class Person : Asset
    {
        public new string Name = "";
        public Sprite? Face;
        public Person? Friend;
    }

    /// <summary>
    /// Returns the output folder. The picture a.png fits both patterns of import.yaml, so it gets
    /// the border from one and the other settings from the second. The two people name each other,
    /// which makes a circle inside one bundle, and the face lies in another bundle. The note is in
    /// no listed folder and ends up in other.bundle.
    /// </summary>
    private string Pack()
    {
        content.Write("bundles.yaml", "people: ~/People\nfaces: [~/Faces, ~/Old/Faces]")
            .Write("~/Faces/a.png", dot)
            .Write("~/Faces/import.yaml", "'*.png': {Sprite: {Border: [1, 2, 3, 4]}}\na*: {Sprite: {PixelsPerUnit: 50}, Texture: {Repeats: true}}")
            .Write("~/People/a.asset", "{class: Person, Name: 甲, Face: ~/Faces/a.png, Friend: ~/People/b.asset}")
            .Write("~/People/b.asset", "{class: Person, Name: 乙, Friend: ~/People/a.asset}")
            .Write("~/note.txt", "笔记")
            .Build();
        return content.Output;
    }

    /// <summary>
    /// Two keys with the same 1000 bytes and a third with one byte need 1001 bytes of content.
    /// Stored twice, the content alone would be 2001, so the upper bound of 1900 catches that and
    /// still leaves 899 bytes for head and table.
    /// </summary>
    [Fact]
    public void What_has_several_keys_is_stored_once()
    {
        var file = new MemoryStream();
        var bundle = new BundleWriter(file, "sounds");
        bundle.Add("a.ogg", EntryKind.File, new byte[1000]);
        bundle.Add("b.ogg", EntryKind.File, new byte[1000]);
        bundle.Add("c.ogg", EntryKind.File, [1]);
        bundle.Finish();
        Assert.InRange(file.Length, 1001, 1900);
        var table = BundleTable.Read(file.Length, (at, length) => file.ToArray().AsSpan((int)at, length).ToArray());
        // Offsets counted from the end of the head: a and b share 0, and c follows the one stored
        // copy at 1000.
        Assert.Equal([0, 0, 1000], table.Entries.Select(entry => entry.Offset - BundleTable.HeadSize));
    }

    [Fact]
    public void Assets_are_one_object_each_and_find_each_other_across_bundles()
    {
        var folder = Pack();
        Assert.Equal(["builtin.pack", "faces.bundle", "kxframework_resourceabindex_v2.bundle", "other.bundle", "people.bundle"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());
        var faces = world.Assets.OpenBundle(Path.Combine(folder, "faces.bundle"))!;
        var people = world.Assets.OpenBundleAsync(Path.Combine(folder, "people.bundle")).Result!;
        // Opening a path that is already open returns the same bundle, also when the first opening
        // was asynchronous.
        Assert.Same(people, world.Assets.OpenBundle(Path.Combine(folder, "people.bundle")));
        Assert.Equal(("people.bundle", 2), (people.Name, people.Keys.Count()));

        var a = people.Get<Person>("Assets/BuildSource/People/a.asset")!;
        Assert.Equal(("甲", "a"), (a.Name, ((Asset)a).Name));
        // The circle a, b, a must close on the same object; a second copy of a would fail here.
        Assert.Same(a, a.Friend!.Friend);
        Assert.Same(a, world.Assets.Get<Asset>(a.Key));
        // The key exists but holds a Person, so asking for a Sprite gives null. The next line
        // shows that keys are case-sensitive.
        Assert.Null(people.Get<Sprite>(a.Key));
        Assert.Null(people.Get<Person>("Assets/BuildSource/People/A.asset"));
        Assert.Equal([a, a.Friend], people.All<Person>());

        // One picture file answers to two types under one key. The face that a Person refers to
        // must be the very object that the other bundle hands out, not a copy.
        Assert.Same(faces.Get<Sprite>("Assets/BuildSource/Faces/a.png"), a.Face);
        Assert.Same(faces.Get<Texture>("Assets/BuildSource/Faces/a.png"), a.Face!.Texture);
        Assert.Equal((new Edges(1, 2, 3, 4), 50, true), (a.Face.Border, a.Face.PixelsPerUnit, a.Face.Texture.Repeats));
    }

    [Fact]
    public void An_asset_loads_with_all_it_needs_while_frames_go_on()
    {
        world.Assets.OpenFolder(Pack());
        // Starts at b, so that a has to come along through Friend before the load counts as done.
        var loading = world.Assets.GetAsync<Person>("Assets/BuildSource/People/b.asset");
        var person = world.Complete(loading.AsTask())!;
        Assert.Equal((true, 1f), (loading.IsDone, loading.Progress));
        Assert.Equal("甲", person.Friend!.Name);
        // A finished load can be awaited again and gives the same object. An unknown key gives
        // null and no exception.
        Assert.Same(person, world.Complete(Await()));
        Assert.Null(world.Assets.GetAsync<Person>("Assets/nobody.asset").Result);

        async Task<Person?> Await() => await loading;
    }

    /// <summary>
    /// Its reader ignores the file and makes an empty Link, so Next can only come from the settings
    /// in import.yaml.
    /// </summary>
    public sealed class Link : Asset
    {
        public Link? Next { get; set; }

        /// <summary>Before any test runs: the kinds are read without locks.</summary>
        [ModuleInitializer]
        internal static void Register() => AssetKinds.Read(".link", _ => new Link());
    }

    /// <summary>
    /// The links form a ring: l0 names l1, and l39 names l0 because (39 + 1) % 40 is 0. The loads
    /// are all started before the first is awaited; a loader that held one link back until its
    /// neighbour was complete would never finish.
    /// </summary>
    [Fact]
    public void Files_whose_settings_name_each_other_load_on_many_threads()
    {
        const int count = 40;
        var settings = string.Join('\n', Enumerable.Range(0, count).Select(i => $"l{i}.link: {{Link: {{Next: ~/Links/l{(i + 1) % count}.link}}}}"));
        content.Write("~/Links/import.yaml", settings);
        for (var i = 0; i < count; i++)
            content.Write($"~/Links/l{i}.link", [(byte)i]);
        content.Open(world);
        var loads = Enumerable.Range(0, count).Select(i => world.Assets.GetAsync<Link>($"Assets/BuildSource/Links/l{i}.link")).ToList();
        world.Complete(Task.WhenAll(loads.Select(load => load.AsTask())));
        for (var i = 0; i < count; i++)
            Assert.Same(loads[(i + 1) % count].Result, loads[i].Result!.Next);
    }

    [Fact]
    public void Unloading_destroys_what_came_out_of_a_bundle_or_leaves_it()
    {
        world.Assets.OpenFolder(Pack());
        var person = world.Assets.Get<Person>("Assets/BuildSource/People/a.asset")!;
        var face = person.Face!;
        // With destroy: false the object lives on, but its key no longer finds it. Unload without
        // an argument, used for the faces below, destroys the objects as well.
        world.Assets.Open.First(bundle => bundle.Name == "people.bundle").Unload(destroy: false);
        Assert.False(person.IsGone());
        Assert.Null(world.Assets.Get<Person>(person.Key));
        world.Assets.Open.First(bundle => bundle.Name == "faces.bundle").Unload();
        Assert.True(face.IsGone());
        Assert.DoesNotContain(world.Assets.Open, bundle => bundle.Name is "people.bundle" or "faces.bundle");
    }

    [Fact]
    public void Damage_costs_a_line_and_never_more()
    {
        var folder = Pack();
        var file = Path.Combine(folder, "people.bundle");
        var whole = File.ReadAllBytes(file);
        var bad = Path.Combine(folder, "bad");
        Assert.Null(world.Assets.OpenBundle(Path.Combine(folder, "missing")));
        // Cuts from an empty file to one that lacks only its last byte. Each must give null and
        // one line with its path, which makes the five counted below; the missing file has another
        // path and isn't among them.
        foreach (var length in (int[])[0, 10, 24, whole.Length / 2, whole.Length - 1])
        {
            File.WriteAllBytes(bad, whole[..length]);
            Assert.Null(world.Assets.OpenBundle(bad));
        }
        Assert.Equal(5, Count($"{bad} can't be opened"));

        // One changed byte anywhere spoils the list or one asset, not the program.
        for (var at = 0; at < whole.Length; at++)
        {
            var changed = (byte[])whole.Clone();
            changed[at] ^= 0x10;
            var copy = Path.Combine(folder, $"bad{at}");
            File.WriteAllBytes(copy, changed);
            // Null means that the change hit something without which the bundle can't be opened,
            // which is a fair result.
            if (world.Assets.OpenBundle(copy) is not { } bundle)
                continue;
            // The bundle holds two people. If both came out, the changed byte would have gone
            // unnoticed; if one does, its name must still be right.
            var names = bundle.All<Person>().Select(person => person.Name).ToList();
            Assert.True(names.Count < 2 && names.All(name => name is "甲" or "乙"), $"byte {at}: {string.Join(',', names)}");
            bundle.Unload();
        }
        // Damage must be reported under the path of the copy, not under the name of the whole file
        // beside it.
        Assert.Equal(0, Count("people.bundle can't be opened"));
    }

    [Fact]
    public void What_code_made_is_found_like_the_rest()
    {
        var template = SceneObject.Detached("made");
        var bundle = new Bundle("test");
        bundle.Add("Assets/made.prefab", template);
        world.Assets.Add(bundle);
        Assert.Same(template, world.Assets.Get<SceneObject>("Assets/made.prefab"));
    }

    [Fact]
    public void Built_in_files_need_no_extension_and_list_the_sums_of_the_others()
    {
        // These files, and tables.bytes in the output folder, must be there before Pack runs the
        // build, or the list of sums wouldn't have them.
        content.Write("Resources/Settings/version.txt", "12").Write("Assets/StreamingAssets/words.bytes", [1, 2]);
        Directory.CreateDirectory(content.Output);
        File.WriteAllBytes(Path.Combine(content.Output, "tables.bytes"), [1, 2]);
        world.Assets.BuiltIn = world.Assets.OpenBundle(Path.Combine(Pack(), "builtin.pack"))!;
        Assert.Equal("12", world.Assets.BuiltIn.Get<TextAsset>("Settings/version")!.Text);
        var sums = world.Assets.BuiltIn.Get<TextAsset>("ABMD5")!.Text.Split('\n');
        var sum = Convert.ToHexString(System.Security.Cryptography.MD5.HashData([1, 2]));
        // Both files hold the same two bytes and so share one sum, which picks exactly their lines
        // out of the list, in order of name.
        Assert.Equal([$"tables.bytes/{sum}", $"words.bytes/{sum}"], sums.Where(line => line.EndsWith(sum, StringComparison.Ordinal)));
        Assert.Contains(sums, line => line.StartsWith("people.bundle/", StringComparison.Ordinal));
        Assert.Equal([1, 2], File.ReadAllBytes(Path.Combine(content.Output, "words.bytes")));
    }
}

/// <summary>Packed by somebody who wants to get out, or to stop the game: no build has checked it.</summary>
public sealed class HostileContentTests
{
    /// <summary>
    /// Static because the reader, not the test, would create the Outsider. Its constructor and its
    /// setter both set it, so it shows creation as well as assignment.
    /// </summary>
    private static bool isReached;

    public sealed class Plain : Asset
    {
        public string Known = "";
    }

    /// <summary>No content has a member that could hold it.</summary>
    public sealed class Outsider
    {
        public Outsider() => isReached = true;

        public string Order
        {
            get => "";
            set => isReached = true;
        }
    }

    /// <summary>
    /// The record announces two members: an unknown one that holds an Outsider, bare or in a list,
    /// and Known. The reader must step over the whole unknown value without creating it; only if it
    /// stops at the right place does Known read "behind it".
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_member_that_nobody_has_makes_nothing(bool inList)
    {
        var packed = new ContentWriter();
        packed.Record(typeof(Plain), 2);
        packed.Member(typeof(Plain), "Unknown");
        if (inList)
            packed.List(1);
        packed.Record(typeof(Outsider), 1);
        packed.Member(typeof(Outsider), nameof(Outsider.Order));
        packed.Text("run");
        packed.Member(typeof(Plain), nameof(Plain.Known));
        packed.Text("behind it");
        Assert.Equal("behind it", ((Plain)new ContentReader("x", packed.Finish()).ReadAsset(static _ => { })!).Known);
        Assert.False(isReached);
    }

    [OwnContent]
    public sealed class Digger : Component;

    /// <summary>
    /// The same bytes are read under two keys, so only the answer of IsTrusted can make the
    /// difference. For the foreign key the Digger is left out and the Button behind it still
    /// arrives.
    /// </summary>
    [Fact]
    public void Files_of_others_name_no_class_that_is_for_own_content()
    {
        const string Foreign = "mods/window.prefab";
        Assets.IsTrusted = static key => key != Foreign;
        var packed = new ContentWriter();
        packed.Count(1);
        packed.Write(new PackedObject { Name = "", Parent = -1 }, [typeof(Digger), typeof(Button)]);
        packed.Count(0);
        packed.Count(0);
        var file = packed.Finish();
        Assert.Equal([typeof(Button)], Classes(Foreign));
        Assert.Equal([typeof(Digger), typeof(Button)], Classes("own.prefab"));

        IEnumerable<Type> Classes(string key) => new ContentReader(key, file).ReadObjects()[0].Components.Select(component => component.GetType());
    }

    /// <summary>
    /// The file has 10 bytes of content. The cases are a size far beyond them, an offset whose sum
    /// with the size overflows a long (long.MaxValue + 10 wraps to a negative number), a negative
    /// size, and settings that are too long. Reading the table must already fail.
    /// </summary>
    [Theory]
    [InlineData(24, int.MaxValue, 0)]
    [InlineData(long.MaxValue, 10, 0)]
    [InlineData(24, -1, 0)]
    [InlineData(24, 10, int.MaxValue)]
    public void Nobody_makes_room_for_what_a_bundle_doesnt_hold(long offset, int size, int settings)
    {
        var (head, table) = new BundleTable("x", [new("a.png", EntryKind.File, offset, size, settings, 0)]).Write(BundleTable.HeadSize + 10);
        byte[] file = [.. head, .. new byte[10], .. table];
        Assert.Throws<InvalidDataException>(() => BundleTable.Read(file.Length, (at, length) => file.AsSpan((int)at, length).ToArray()));
    }

    /// <summary>
    /// The file is a PNG header of 33 bytes without pixels. At four bytes a pixel, 6,000 a side
    /// would take 144 MB and 16,000 about 1 GB; 65,536 squared is 2^32, which is 0 in an int and
    /// would slip past a check done in that type.
    /// </summary>
    [Theory]
    [InlineData(6_000)]
    [InlineData(16_000)]
    [InlineData(65_536)]
    public void A_small_file_is_no_picture_that_fills_the_memory(int side)
    {
        byte[] file = [0x89, .. "PNG\r\n"u8, 0x1A, (byte)'\n', 0, 0, 0, 13, .. "IHDR"u8, .. new byte[8], 8, 6, 0, 0, 0, .. new byte[4]];
        // Width and height stand at 16 and 20, behind the signature (8 bytes), the chunk length
        // (4) and the chunk name (4).
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(16), side);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(20), side);
        Assert.Contains("too", Assert.Throws<InvalidDataException>(() => Texture.Decode(file)).Message, StringComparison.Ordinal);
        Assert.Throws<InvalidDataException>(() => new AssetFile("a.png", file).As<Texture>());
    }

    [Fact]
    public void A_bitmap_whose_rows_go_down_is_as_large_as_another()
    {
        var file = new byte[54];
        "BM"u8.CopyTo(file);
        (file[10], file[14], file[26], file[28]) = (54, 40, 1, 24);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(18), 40);
        // A negative height is how a bitmap says that its rows go from top to bottom. A limit on
        // the signed product would let it pass, so the message must show the size without the
        // sign.
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(22), -12_582_894);
        Assert.Contains("40 x 12582894", Assert.Throws<InvalidDataException>(() => Texture.Decode(file)).Message, StringComparison.Ordinal);
    }

    /// <summary>Their parts say that they go on behind the end of the file, or before its beginning.</summary>
    [Theory]
    [InlineData("FFD8FFE000104A4649460001010000")]
    [InlineData("FFD8FFE0FFFF4A46494600")]
    [InlineData("89504E470D0A1A0A0000000D4948445200000001000000010806000000" + "00000000" + "FFFFFFF4" + "61426344")]
    public void A_picture_that_leads_its_reader_in_circles_is_unreadable(string file) =>
        Assert.Throws<InvalidDataException>(() => Texture.Decode(Convert.FromHexString(file)));

    [Fact]
    public void Nobody_makes_room_for_a_sound_of_a_billion_samples_a_second()
    {
        // A well-formed wav but for its rate: the bytes 0, 0, 0, 0x40 are 1,073,741,824 in
        // little-endian order, and the data is one 16-bit sample.
        byte[] file = [.. "RIFF....WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0, 0, 0, 0x40, 0, 0, 0, 0, 2, 0, 16, 0, .. "data"u8, 2, 0, 0, 0, 0, 0];
        Assert.Throws<InvalidDataException>(() => AudioClip.Decode(file));
    }
}
