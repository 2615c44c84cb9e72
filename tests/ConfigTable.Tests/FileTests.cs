/*
 * Writes sample rows as a list, turns that list into the later stored versions and reads them
 * back, at once or lazily. SerializeBeanList makes version 2, and the upgrades to 3 and 4 take its
 * file as input, so it has to run before them. A test has its own context and its own temporary
 * folder, which Dispose deletes; holders that keep a map file there are disposed before that. Rows
 * supplies texts with known numbers of repeats, on which expected values rest.
 */
using System.Text;
using ConfigTableTests.Rows;
using MLib.Files;

namespace ConfigTableTests;

/// <summary>The versions of stored tables.</summary>
public sealed class FileTests : IDisposable
{
    /// <summary>Stands for half a character, which an attribute can't have.</summary>
    private const string Half = "half";

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly CTContext context = TestTables.NewContext();

    private CTProtoBufTools Tools => context.PBTools;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(EncodingType.UTF8, "盔甲", "KXBEANLIST_UT8STR")]
    [InlineData(EncodingType.None, "盔甲", "KXBEANLIST_UT8STR")]
    [InlineData(EncodingType.UTF16, "盔甲", "KXBEANLIST_U16STR")]
    [InlineData(EncodingType.RAW, "盔甲", "KXBEANLIST_RAWSTR")]
    [InlineData(EncodingType.RAW, Half, "KXBEANLIST_U16STR")]
    public void A_list_tells_how_its_texts_are_written(EncodingType ec, string name, string head)
    {
        // The half is a lone high surrogate. Asked for RAW, the writer chooses the U16 head for
        // it, and the reader gives U+FFFD in its place.
        var bytes = Tools.SerializeBeanList([new ArmorRow { id = 7, name = name == Half ? "\uD83D" : name }], ec).Rows;

        // The head takes 17 ASCII bytes, and the number at offset 17 follows at once; for this one
        // row it is 1.
        Assert.Equal(head, Encoding.ASCII.GetString(bytes, 0, 17));
        Assert.Equal(1, BinOp.DecodeInt(bytes, 17));
        var read = Assert.IsType<ArmorRow>(Assert.Single(Tools.DeserializeBeanList(bytes)));
        Assert.Equal((7, name == Half ? "\uFFFD" : name), (read.id, read.name));
        // Reading ends with UTF8 as the last encoding whatever the head said, so nothing of a
        // UTF16 list carries over into the next call.
        Assert.Equal(EncodingType.UTF8, Tools.RunStatus!.LastEC);
    }

    [Theory]
    [InlineData(20, "BeanList数据错误，长度不匹配")]
    [InlineData(0, "不是有效的BeanList数据")]
    public void A_damaged_list_fails(int place, string problem)
    {
        // Byte 20 lies behind the 17 bytes of the head, so the list is still recognised and its
        // length check fails; byte 0 spoils the head itself. The outer message is the same for
        // both, and the cause stands in the inner one.
        var bytes = Tools.SerializeBeanList(Rows(), EncodingType.UTF8).Rows;
        bytes[place]++;

        var failure = Assert.Throws<Exception>(() => Tools.DeserializeBeanList(bytes));

        Assert.Equal(("反序列化配置表异常。", problem), (failure.Message, failure.InnerException!.Message));
    }

    [Theory]
    [InlineData(EncodingType.UTF8, true)]
    [InlineData(EncodingType.UTF16, true)]
    [InlineData(EncodingType.RAW, true)]
    [InlineData(EncodingType.RAW, false)]
    public void Every_version_has_all_rows(EncodingType ec, bool repeated)
    {
        // The single row has no text twice, which leaves the upgrades nothing to share.
        var rows = repeated ? Rows() : [new ArmorRow { id = 1, name = "a" }];
        var v2 = Tools.SerializeBeanList(rows, folder.Sub("v2"), ec);
        var (v3, v4, v4Full) = (folder.Sub("v3"), folder.Sub("v4"), folder.Sub("v4full"));

        Tools.UpgradeBeanListToV3(v2, v3, null, ec);
        Tools.UpgradeBeanListToV4(v2, v4, useStrLib: true, ec, null);
        Tools.UpgradeBeanListToV4(v2, v4Full, useStrLib: false, ec, null);

        Assert.True(Tools.CheckBeanListV3(v2, v3));
        Assert.True(Tools.CheckBeanListV4(v2, v4));
        Assert.True(Tools.CheckBeanListV4(v2, v4Full));
        foreach (var (file, version) in new[] { (v2, 2), (v3, 3), (v4, 4), (v4Full, 4) })
        {
            // The version check takes the stream by ref and may exchange it, so the holder has to
            // be loaded from this variable afterwards.
            Stream stream = new MemoryStream(file.ReadAllBytes());
            Assert.Equal(version, CTProtoBufTools.GetBeanListVersion(ref stream));
            using var holder = Tools.LoadBeanHolder(stream);
            Assert.Equal(rows[0].PK, holder.Get(rows[0].GetType(), rows[0].PK)!.PK);
            Assert.Equal(rows.Count, holder.AllCount);
        }
    }

    [Fact]
    public void Repeated_texts_are_stored_once()
    {
        var v2 = Tools.SerializeBeanList(Rows(), folder.Sub("v2"), EncodingType.UTF8);
        Tools.UpgradeBeanListToV3(v2, folder.Sub("v3"), folder.Sub("texts"), EncodingType.UTF8);

        var texts = Tools.LoadBeanListV3StringListOnlyVerbose(folder.Sub("v3"));

        // 青铜 stands in three rows and 盔 in two, and the more frequent comes first; "once" and the
        // ids occur a single time and stay out.
        Assert.Equal(["青铜", "盔"], texts);
        Assert.Equal(["3\t青铜", "2\t盔"], folder.Sub("texts").ReadAllLines());
        // What was read a second time is the same object.
        var rows = Tools.LoadBeanListV3Verbose(folder.Sub("v3"));
        Assert.Same(((HeroRow)rows[0]).tags[0], ((HeroRow)rows[1]).tags[0]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Any_list_is_stored_with_its_repeated_texts(bool repeated)
    {
        List<string> words = repeated ? ["剑", "剑", "刀", "剑"] : ["剑", "刀"];
        var file = new MemoryStream();
        // The bytes 1 and 2 around the list show that it is written at the current position and
        // that reading stops right behind its end.
        file.WriteByte(1);
        Tools.SaveAnyListToNewVersionWithStrLib(file, words, EncodingType.UTF8, null);
        file.WriteByte(2);

        file.Position = 1;
        Assert.Equal(words, Tools.LoadListNewVerWithStrLibVerbose<string>(file, null));
        Assert.Equal(2, file.ReadByte());
        file.Position = 1;
        // The stored list starts with a number that is above zero only if some text repeats.
        Assert.Equal(repeated, file.ReadIntG() > 0);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lazy_row_is_made_once_whoever_asks(bool inMemory)
    {
        var v2 = Tools.SerializeBeanList(
            [.. Enumerable.Range(0, 200).Select(static i => new HeroRow { id = "h" + i, hp = i })], folder.Sub("v2"), EncodingType.RAW);
        Tools.UpgradeBeanListToV4(v2, folder.Sub("v4"), useStrLib: true, EncodingType.RAW, null);
        using var holder = Tools.LoadBeanListV4Silent(folder.Sub("v4"), inMemory ? null : folder.Sub("map"), false, inMemory);

        // A fraction in spite of its name: 0 before a row is made, 1 once GetAll has made all 200.
        Assert.Equal(0, holder.LoadedPercent);
        var made = new BaseBean?[8, 50];
        // Eight threads ask for the same 50 keys, so several may meet on a row that isn't made
        // yet, and they must all get one object.
        Parallel.For(0, 8, thread =>
        {
            for (var i = 0; i < 50; i++)
                made[thread, i] = holder.Get(typeof(HeroRow), "h" + i);
        });

        for (var i = 0; i < 50; i++)
            Assert.All(Enumerable.Range(0, 8), thread => Assert.Same(made[0, i], made[thread, i]));
        // Label is filled by InitBind alone, so this shows that a lazy row is bound before Get
        // returns it.
        Assert.Equal(("h49", "h49"), (((HeroRow)made[0, 49]!).id, ((HeroRow)made[0, 49]!).Label));
        Assert.Equal(Enumerable.Range(0, 200), holder.GetAll<HeroRow>().Select(static one => one.hp));
        Assert.Equal(1, holder.LoadedPercent);
        Assert.Same(made[0, 0], holder.GetAt<HeroRow>(0));
    }

    [Fact]
    public void A_patch_changes_lazy_rows_before_they_are_read()
    {
        var v2 = Tools.SerializeBeanList(Rows(), folder.Sub("v2"), EncodingType.UTF8);
        Tools.UpgradeBeanListToV4(v2, folder.Sub("v4"), useStrLib: true, EncodingType.UTF8, null);
        // A game that was killed left its file here.
        folder.Sub($"map.{int.MaxValue}-0").WriteAllText("rows");
        using var holder = Tools.LoadBeanListV4Silent(folder.Sub("v4"), folder.Sub("map"), false, false);
        // Another game on the same folder ends before anything is read here.
        Tools.LoadBeanListV4Silent(folder.Sub("v4"), folder.Sub("map"), false, false).Dispose();

        // Removing a row that is there returns false, and removing it again, when it is gone,
        // true. TryAdd returns true if the key was there and its row is replaced, false for a new
        // key.
        Assert.Equal((false, true), (holder.TryRemove(typeof(HeroRow), "a"), holder.TryRemove(typeof(HeroRow), "a")));
        Assert.Equal((true, false), (holder.TryAdd(new HeroRow { id = "b", hp = 99 }), holder.TryAdd(new ArmorSetRow { id = "new" })));

        // The new b stands where the old one stood, and c still has the default hp of 10.
        Assert.Equal([("b", 99), ("c", 10)], holder.GetAll<HeroRow>().Select(static one => (one.id, one.hp)));
        Assert.NotNull(holder.Get(typeof(ArmorSetRow), "new"));

        // Only this holder's own map file is left: that of the killed game is cleared away, and
        // the other holder removed its own.
        Assert.Single(Directory.GetFiles(folder, "map*"));
        // The using above disposes a second time, so Dispose has to bear that.
        holder.Dispose();
        Assert.Empty(Directory.GetFiles(folder, "map*"));
    }

    [Theory]
    [InlineData(true, "PB数据错误：缓冲区不足A")]
    [InlineData(false, "PB数据错误：缓冲区不足B")]
    public void A_shortened_lazy_file_fails(bool inMemory, string problem)
    {
        var v2 = Tools.SerializeBeanList(Rows(), folder.Sub("v2"), EncodingType.UTF8);
        Tools.UpgradeBeanListToV4(v2, folder.Sub("v4"), useStrLib: true, EncodingType.UTF8, null);
        // One byte missing at the end is noticed while loading, before a row is asked for. The
        // last letter of the message tells the two ways apart: A in memory, B with a map file.
        folder.Sub("v4").WriteAllBytes(folder.Sub("v4").ReadAllBytes()[..^1]);

        Assert.Equal(problem, Assert.Throws<Exception>(() =>
            Tools.LoadBeanListV4Silent(folder.Sub("v4"), folder.Sub("map"), false, inMemory)).Message);
    }

    /// <summary>
    /// Tests count on these repeats: 青铜 three times, 盔 twice, "once" a single time. The armor row
    /// adds a second type and a null name.
    /// </summary>
    private static List<BaseBean> Rows() =>
    [
        new HeroRow { id = "a", tags = ["青铜", "盔"] },
        new HeroRow { id = "b", tags = ["青铜"] },
        new HeroRow { id = "c", tags = ["青铜", "盔", "once"] },
        new ArmorRow { id = 7 },
    ];
}
