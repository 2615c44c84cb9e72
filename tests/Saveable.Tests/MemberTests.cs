/*
 * Tries the entrances that tools use: listing and removing attributes by name, turning plain
 * dictionaries into saveable ones, binding lists to an owner, disposing a graph, locking a domain
 * and registering creators. The last tests call static helpers that convert items, split save
 * names and read whole vectors. The tests share no state of their own; most start from a new
 * filled sect or a new domain.
 */
using System.Collections;

namespace SaveableTests;

/// <summary>Ways into objects for tools, scripts and callers that know less than the class.</summary>
public class MemberTests
{
    [Fact]
    public void An_object_shows_what_it_holds()
    {
        var sect = Domains.Filled();
        // The list of attributes has the order of the data itself, with the id first and as a
        // number.
        Assert.Equal(sect.GetAllAttrsDevOnly().Select(static one => one.Name), sect.Test_m_data.Keys);
        Assert.Equal((0, "_id", (object)1), sect.GetAllAttrsDevOnly().First());
        Assert.Equal(["Disciples", "Rules", "Scores"], sect.GetAllSLists.Keys.Order());
        Assert.Equal((2, 1), (sect.Test_simpleListAttrsCount, sect.Test_pojoListAttrsCount));
        // The 3 stands for the lists: Rules and Scores hold simple items, Disciples holds objects.
        Assert.Equal(sect.Test_m_data.Count, sect.Test_SimpleAttrsCount + sect.Test_pojoAttrsCount + 3);
        // Level was not set. Its getter would say 1, but the dump tells that nothing is stored.
        Assert.Equal(("Fame = 0.1", "Level不存在"), (sect.DumpAttrIfSafe("Fame"), sect.DumpAttrIfSafe("Level")));
        sect.ClearSubmit();
        sect.Level = 4;
        Assert.Equal(["Level"], sect.Test_changedAttrs);
        // The keys decide and not the values: Fame goes although it was 0.1 and not 2. The id
        // stays, here and when the object's whole data is passed.
        Assert.False(sect.RemoveIfHave(new Hashtable { ["_id"] = "1", ["Fame"] = "2" }));
        Assert.False(sect.Has("Fame"));
        Assert.True(sect.RemoveIfHave(sect.Test_m_data));
        Assert.Equal(["_id"], sect.Test_m_data.Keys);
    }

    [Fact]
    public void Dictionaries_come_from_plain_ones_and_go_back()
    {
        var domain = Domains.Server();
        var numbers = new Dictionary<string, double> { ["a"] = 2.5, ["b"] = -3.5 }.ToSaveable(domain);
        // 2.5 becomes 2 and -3.5 becomes -4, so the fraction isn't simply cut off, which would
        // give -3.
        Assert.Equal([2, -4], numbers.GetItemsAsInt().Select(static one => one.Value));
        Assert.Equal(5, new SaveableIntDictionary(domain).Fill(new Dictionary<string, int> { ["c"] = 5 })["c"]);
        var seats = new Dictionary<string, Disciple?> { ["首"] = new(domain) }.ToSaveable(domain);
        Assert.IsType<Disciple>(seats.GetItemsAsSaveable()[0].Value);
        Assert.Equal((typeof(double), null), (numbers.ValueTypeIfDict, Domains.Filled().ValueTypeIfDict));
        var walk = numbers.StructEnum;
        walk.MoveNext();
        // The list holds what is still ahead, and making it doesn't move the walk, which finds b
        // afterwards.
        Assert.Equal("b", walk.ToListDevOnly().Single().Key);
        Assert.True(walk.MoveNext() && walk.Current.Key == "b" && !walk.MoveNext());
    }

    [Fact]
    public void A_list_tells_whoever_took_it()
    {
        var (sect, other, changes) = (Domains.Filled(), Domains.Filled(), 0);
        var list = new SList<int>();
        // A list that nobody has taken answers false. The same owner may bind twice, and the later
        // callback hears of changes; another owner is refused.
        Assert.False(list.IsBindedOnMeOrFree(sect));
        list.Bind(sect, static () => { });
        list.Bind(sect, () => changes++);
        list.Add(1);
        Assert.Equal((1, true), (changes, list.IsBindedOnMeOrFree(sect)));
        Assert.Throws<AppCodeBugException>(() => list.Bind(other, static () => { }));
    }

    [Fact]
    public void A_family_is_disposed_and_counted()
    {
        var sect = Domains.Filled();
        var (pojos, lists, all) = (0, 0, sect.FetchAllSaveables(false).Count);
        sect.Dispose(deep: true, ref pojos, ref lists);
        // The second call with the same counters must add nothing, or pojos would exceed the
        // number taken before disposing.
        sect.Dispose(deep: true, ref pojos, ref lists);
        Assert.Equal(all, pojos);
        Assert.True(lists >= 3);
    }

    [Fact]
    public async Task Callers_of_a_domain_take_turns()
    {
        var domain = Domains.Server();
        // The second caller waits until the first gives up his turn. Giving it up twice must do no
        // harm, and the third gets his after the second has disposed his own.
        var first = await domain.LockAsync();
        var second = domain.LockAsync();
        Assert.False(second.IsCompleted);
        first.Dispose();
        first.Dispose();
        var third = domain.LockAsync();
        (await second).Dispose();
        (await third).Dispose();
    }

    [Fact]
    public void A_creator_prefers_what_it_was_told()
    {
        var creator = new SPojoCreator("Told");
        var told = 0;
        creator.RegisterBooster(typeof(Tiger), domain =>
        {
            told++;
            return new Tiger(domain);
        });
        // A type can be registered once. The second attempt throws and leaves the first function
        // in place, so Create raises told to 1.
        Assert.ThrowsAny<ArgumentException>(() => creator.RegisterBooster(typeof(Tiger), static domain => new Tiger(domain)));
        creator.Create(typeof(Tiger), Domains.Server());
        Assert.Equal((1, true), (told, creator.HasBooster));
    }

    [Fact]
    public void An_item_becomes_a_number_or_a_warning()
    {
        var warnings = new List<string>();
        Assert.Equal(12, Saveable.ConvertItem2Number(typeof(int), "12", warnings));
        // A type that is no number still gives a double if the text is one. What can't be read
        // gives null and one warning, not an exception.
        Assert.Equal(1.5, Saveable.ConvertItem2Number(typeof(string), "1.5", warnings));
        Assert.Null(Saveable.ConvertItem2Number(typeof(long), "x", warnings));
        Assert.Equal(["无法将数据 x 转化为 System.Int64"], warnings);
    }

    /// <summary>
    /// SplitSaveName wants exactly one colon. SplitSaveName0 splits at the last one, so A:B:3 gives
    /// A:B and 3.
    /// </summary>
    [Theory]
    [InlineData("A:3", "A", 3, "A", 3)]
    [InlineData("A:B:3", null, 0, "A:B", 3)]
    [InlineData("A", null, 0, null, 0)]
    public void A_save_name_has_two_parts(string name, string? type, int id, string? type0, int id0)
    {
        Assert.Equal(type is null ? null : new TypeIdPair(type, id), SaveNameUtils.SplitSaveName(name));
        Assert.Equal(type0 is null ? null : new TypeIdPair(type0, id0), SaveNameUtils.SplitSaveName0(name));
    }

    /// <summary>
    /// 1.0 and 1e1 are whole in value but refused because of how they are written. Spaces are
    /// allowed and disappear when saved.
    /// </summary>
    [Theory]
    [InlineData(" 1, -2", true)]
    [InlineData("1.0,2", false)]
    [InlineData("1e1,2", false)]
    public void Whole_numbers_have_digits_only(string text, bool valid)
    {
        var converter = SPojoConfig.UserTypeConverters[typeof(Engine.Vector2Int)];
        if (valid)
            Assert.Equal("1,-2", ((Engine.Vector2Int)converter.Load(text)).SaveAsSPojoMember());
        else
            Assert.Throws<FormatException>(() => converter.Load(text));
    }
}
