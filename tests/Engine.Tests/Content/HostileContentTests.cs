/*
 * Feeds the readers of packed content, bundles, pictures and sounds with small inputs that claim
 * more than they hold or name classes they may not use. Packed records come from ContentWriter and
 * go through ContentReader, while the bundle, picture and sound bytes are put together by hand. A
 * refusal has to be an InvalidDataException: Assert.Throws wants exactly that type, so an
 * overflow, a slice out of range or exhausted memory fails the test too.
 */
using System.Buffers.Binary;

namespace Engine.Tests.Content;

/// <summary>Packed by somebody who wants to get out, or to stop the game: no build has checked it.</summary>
public sealed class HostileContentTests
{
    /// <summary>
    /// Static, because an Outsider made by the reader would know no test instance to report to.
    /// Once true it stays true for later cases.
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
        // The value of the unknown member is a whole record, bare or inside a list. The reader has
        // to step over exactly its length, or the member Known behind it would be read from the
        // wrong place.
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

    [Fact]
    public void Files_of_others_name_no_class_that_is_for_own_content()
    {
        const string Foreign = "mods/window.prefab";
        // Decides by key alone, and has to be set before the file is read.
        Assets.IsTrusted = static key => key != Foreign;
        var packed = new ContentWriter();
        packed.Count(1);
        packed.Write(new PackedObject { Name = "", Parent = -1 }, [typeof(Digger), typeof(Button)]);
        packed.Count(0);
        packed.Count(0);
        var file = packed.Finish();
        // The same bytes are read under two keys. Under the foreign one Digger is dropped, yet the
        // Button behind it still arrives.
        Assert.Equal([typeof(Button)], Classes(Foreign));
        Assert.Equal([typeof(Digger), typeof(Button)], Classes("own.prefab"));

        IEnumerable<Type> Classes(string key) => new ContentReader(key, file).ReadObjects()[0].Components.Select(component => component.GetType());
    }

    [Theory]
    [InlineData(24, int.MaxValue, 0)]
    [InlineData(long.MaxValue, 10, 0)]
    [InlineData(24, -1, 0)]
    [InlineData(24, 10, int.MaxValue)]
    public void Nobody_makes_room_for_what_a_bundle_doesnt_hold(long offset, int size, int settings)
    {
        // The table is said to begin after the head and ten bytes of content, just as the file is
        // laid out below, so the entry's own numbers are what is wrong. With long.MaxValue, offset
        // plus size would wrap to a negative end.
        var (head, table) = new BundleTable("x", [new("a.png", EntryKind.File, offset, size, settings, 0)]).Write(BundleTable.HeadSize + 10);
        byte[] file = [.. head, .. new byte[10], .. table];
        Assert.Throws<InvalidDataException>(() => BundleTable.Read(file.Length, (at, length) => file.AsSpan((int)at, length).ToArray()));
    }

    [Theory]
    [InlineData(6_000)]
    [InlineData(16_000)]
    [InlineData(65_536)]
    public void A_small_file_is_no_picture_that_fills_the_memory(int side)
    {
        // A PNG of 33 bytes: signature, header chunk and no pixel data. Width and height go to
        // offsets 16 and 20. At four bytes a pixel, a side of 6,000 asks for 144,000,000 bytes,
        // and 65,536 squared is 0 in 32 bits.
        byte[] file = [0x89, .. "PNG\r\n"u8, 0x1A, (byte)'\n', 0, 0, 0, 13, .. "IHDR"u8, .. new byte[8], 8, 6, 0, 0, 0, .. new byte[4]];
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
        // A negative height means rows stored from the top down. Multiplied with its sign it gives
        // -503,315,760 pixels, which would pass any upper limit, so the message must show the
        // height without it.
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
        // The rate is stored low byte first: 0, 0, 0, 0x40 is 1,073,741,824 samples a second, for
        // a single 16-bit sample of data.
        byte[] file = [.. "RIFF....WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0, 0, 0, 0x40, 0, 0, 0, 0, 2, 0, 16, 0, .. "data"u8, 2, 0, 0, 0, 0, 0];
        Assert.Throws<InvalidDataException>(() => AudioClip.Decode(file));
    }
}
