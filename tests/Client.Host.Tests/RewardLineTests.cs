using GameHost.Tests;
using RV58;

namespace Client.Host.Tests;

/// <summary>What rows and letters promise, as players see it.</summary>
[Collection(nameof(OneHost))]
public sealed class RewardLineTests(HostFixture host)
{
    [Theory]
    [InlineData("money:100", "金钱*100")]
    [InlineData("gold:5\r\n\nmoney:7", "元宝*5 金钱*7")]
    [InlineData("item:祈福灵珠", "祈福灵珠*1")]
    [InlineData("item:祈福灵珠#2", "祈福灵珠*2")]
    [InlineData("taozhuang:guiyan#gone#jinghu#3#0", "装备*3")]
    [InlineData("synchroorb:bairen#1#0", "契印*1")]
    // Floors without gold say so with nothing.
    [InlineData("gold:\nmoney:50", "金钱*50")]
    // Mistakes cost their own line only.
    [InlineData("gold:1\nnonsense\nmoney:many\nitem:#2\ncard:shi_pan#x\ntaozhuang:guiyan\nsynchroorb:gone#1#0\ngold:-3\nwords:5\nmoney:2", "元宝*1 金钱*2")]
    [InlineData("", "")]
    [InlineData(null, "")]
    public void Lines_that_can_be_read(string? lines, string shown)
    {
        Assert.NotEmpty(host.Address);
        Assert.Equal(shown, string.Join(' ', BonusHelper.ConvertToShowInfoList(lines).Select(info => $"{info.Name}*{info.Count}")));
    }

    [Fact]
    public void What_texts_promise_is_what_is_paid()
    {
        Assert.NotEmpty(host.Address);
        var content = GameHost.Host.Current.Content;
        foreach (var (text, lines) in content.DailyTasks.Select(task => (task.BonusTxt, task.Bonus))
            .Concat(content.CheckIns.Select(day => (day.BonusTxt, day.Bonus)))
            .Concat(content.LevelRewards.Select(level => (level.BonusTxt, level.Bonus))))
        {
            Assert.Equal(text, string.Join('，', BonusHelper.ConvertToShowInfoList(lines).Select(info => $"{info.Name}×{info.Count}")));
        }
    }

    [Fact]
    public void Equal_rewards_are_shown_once() =>
        Assert.Equal([("金钱", 5), ("元宝", 1)], BonusHelper.MergeBonusShow(BonusHelper.ConvertToShowInfoList("money:2\ngold:1\nmoney:3")).Select(info => (info.Name, info.Count)));
}
