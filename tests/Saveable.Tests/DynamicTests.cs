/*
 * Drives the calls that reach a sect's data by a text key instead of a property. A key that names
 * a declared attribute goes to that attribute and keeps its type, while an unknown key goes to
 * extra stores, one for ints, one for floats and one for texts. Bools and lists have no store of
 * their own and live as texts. The last test sends such members from a server to a client as a
 * difference.
 */
namespace SaveableTests;

/// <summary>Members that no class declares.</summary>
public class DynamicTests
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no test finds keys that another has left.
    /// </summary>
    private readonly Sect sect = Domains.Server().CreateRoot();

    [Fact]
    public void A_key_reaches_what_is_declared_and_what_is_not()
    {
        sect.SetIntEx(nameof(Sect.Level), 6);
        sect.SetStringEx(nameof(Sect.Name), "青岚");
        Assert.Equal((6, "青岚"), (sect.Level, sect.Name));
        Assert.Equal(("int", "6"), sect.GetTypeValueEx(nameof(Sect.Level)));
        // Level is an int, so asking for it as float or text throws instead of converting. Wealth
        // is a long, which GetTypeValueEx refuses too.
        Assert.Throws<Exception>(() => sect.SetFloatEx(nameof(Sect.Level), 1));
        Assert.Throws<Exception>(() => sect.GetStringEx(nameof(Sect.Level), null));
        Assert.Throws<Exception>(() => sect.GetTypeValueEx(nameof(Sect.Wealth)));
        // The id is out of reach for keys: writing it throws, and removing it does nothing.
        Assert.Throws<AppCodeBugException>(() => sect.SetIntEx("_id", 5));
        sect.RemoveEx("_id");
        Assert.NotNull(sect.IdIf);

        sect.SetIntEx("旗", 1);
        sect.SetFloatEx("旗", 0.1f);
        sect.SetStringEx("旗", "红");
        Assert.Equal(["Level", "Name", "旗", "旗", "旗"], sect.KeysEx.Order(StringComparer.Ordinal));
        Assert.Equal(["1", "0.1", "红"], sect.KeyValuesEx.Where(static one => one.Key == "旗").Select(static one => one.Value));
        // One key may hold a value in each of the three stores. The text wins when the type is
        // asked for, and RemoveEx empties all three.
        Assert.Equal(("string", "红"), sect.GetTypeValueEx("旗"));
        sect.RemoveEx("旗");
        Assert.False(sect.HasEx("旗"));
        Assert.Equal((null, null), sect.GetTypeValueEx("旗"));
    }

    [Fact]
    public void Only_a_default_makes_something_of_a_question()
    {
        Assert.Null(sect.GetStringEx("名", null));
        Assert.Null(sect.GetStringArrayEx("名", ','));
        // Neither a null default nor a null value makes a store, so there is still none here.
        sect.SetStringEx("名", null);
        Assert.Null(sect.__ExtraStringMembers);
        Assert.Equal(7, sect.GetIntEx("数", 7));
        Assert.True(sect.HasEx("数"));
        // The default 7 was stored by the question above. 7 + 2147483647 wraps round to
        // int.MinValue + 6.
        sect.IncIntEx("数", int.MaxValue);
        Assert.Equal(int.MinValue + 6, sect.GetIntEx("数", 0));
        Assert.True(sect.GetBoolEx("开", true));
        Assert.Equal("true", sect.GetStringEx("开", null));
    }

    [Fact]
    public void Values_come_as_text_and_mean_the_same_everywhere()
    {
        var before = Thread.CurrentThread.CurrentCulture;
        // German writes 1,5, so code that followed the thread's culture would misread "1.5".
        Thread.CurrentThread.CurrentCulture = new("de-DE");
        try
        {
            sect.SetEx("float", "率", "1.5");
            Assert.Equal(1.5f, sect.GetFloatEx("率", 0));
            Assert.Equal(("float", "1.5"), sect.GetTypeValueEx("率"));
        }
        finally
        {
            Thread.CurrentThread.CurrentCulture = before;
        }
        sect.SetEx("int", "数", "12");
        sect.SetEx("bool", "开", "True");
        // "True" with a capital is not true. The key is there, so the default true isn't used
        // either.
        Assert.Equal((12, false), (sect.GetIntEx("数", 0), sect.GetBoolEx("开", true)));
        Assert.Throws<Exception>(() => sect.SetEx("double", "数", "1"));
        Assert.Throws<FormatException>(() => sect.SetEx("int", "空", "many"));
        Assert.False(sect.HasEx("空"));
    }

    [Fact]
    public void Texts_can_be_lists()
    {
        foreach (var item in new[] { "甲", "乙", "甲", "丙" })
            sect.AddStringArrayItemEx("单", item, '|');
        Assert.Equal("甲|乙|丙", sect.GetStringEx("单", null));
        sect.RemoveStringArrayItemEx("单", "乙", '|');
        Assert.Equal(["旧", "甲", "丙"], sect.GetStringArrayEx(["旧"], "单", '|')!);
        using (var pooled = sect.GetStringArrayExPL("Test", "单", '|'))
            Assert.Equal(2, pooled.Count);
        sect.RemoveStringArrayItemEx("单", "甲", '|');
        sect.RemoveStringArrayItemEx("单", "丙", '|');
        // The key goes with its last item. An empty item between two others counts, so a,,b has
        // three.
        Assert.False(sect.HasEx("单"));
        sect.SetStringArrayEx("单", ["a", "", "b"], ',');
        Assert.Equal(3, sect.GetStringArrayEx("单", ',')!.Length);
    }

    [Fact]
    public void They_travel_with_the_object()
    {
        var (server, client) = Domains.Pair(static sect => sect.SetStringEx("旗", "红"));
        server.SetIntEx("数", 5);
        server.RemoveEx("旗");
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal(5, client.Root!.GetIntEx("数", 0));
        Assert.False(client.Root.HasEx("旗"));
    }
}
