/*
 * Tests what works without a loader: making one row from XML, finding row types by element name,
 * and counting the scopes that freeze tables at run time.
 */
using ConfigTableTests.Rows;

namespace ConfigTableTests;

public class RowTests
{
    [Fact]
    public void A_row_is_made_of_xml_and_bound()
    {
        Assert.Equal("剑客a", BaseBean.Create<HeroRow>("<hero id='a' title='剑客'/>")!.Label);
        // XML that breaks off gives null, not an exception.
        Assert.Null(BaseBean.Create<HeroRow>("<hero id='a'"));
    }

    [Fact]
    public void Elements_are_found_whatever_their_capitals()
    {
        var nodes = TestTables.NewContext().TheBeanNodeMap;

        Assert.Equal([typeof(HeroRow), typeof(ArmorSetRow), typeof(ArmorRow)], nodes.Types);
        Assert.All(["ArmorSet", "ARMORSET", "armorset"], name => Assert.Equal(typeof(ArmorSetRow), nodes.Get(name)));
        Assert.Equal("armorset", nodes.Get(typeof(ArmorSetRow)));
        Assert.Contains("[Ghost]", Assert.Throws<KeyNotFoundException>(() => nodes.Get("Ghost")).Message);
        // Hero and hero are one key, already taken by HeroRow, so a second type is refused.
        Assert.Equal("程序编写错误！重复的nodeName:hero:Drop",
            Assert.Throws<Exception>(() => nodes.Bind("Hero", typeof(Drop))).Message);
    }

    [Fact]
    public void Frozen_tables_open_when_the_last_scope_is_closed()
    {
        var checker = new RunTimeFrozenChecker();
        var first = checker.TempFrozen("one");
        var second = checker.TempFrozen("two");

        // Closing a scope twice counts once; otherwise the tables would thaw while the second is
        // still open.
        first.Dispose();
        first.Dispose();
        var refused = Assert.Throws<Exception>(() => checker.CheckIfFrozen("Get", "1001", typeof(HeroRow)));
        second.Dispose();

        Assert.StartsWith("程序编写错误：运行时数据被临时冻结 Get(ConfigTableTests.Rows.HeroRow, 1001)。 @", refused.Message, StringComparison.Ordinal);
        checker.CheckIfFrozen("Get");
        // WarmOne throws even though nothing is frozen any more.
        Assert.Throws<Exception>(checker.WarmOne);
    }
}
