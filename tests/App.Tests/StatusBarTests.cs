/*
 * Checks the bar of three amounts at the top of the lobby: buying money with gold, the price taken
 * from the tables, and binding the bar to other things. The tests open the lobby for a new player
 * and compare the texts of all slots as one line, where a dash is a hidden slot. The game is
 * shared between tests, so a changed table row has to be put back.
 */
using K7.ServerAPI;
using K7.Shared;

namespace QinglanValley.Tests;

[Collection(WholeGame.Tests)]
public sealed class StatusBarTests(WholeGame game)
{
    [Fact]
    public void Money_is_bought_with_gold_and_the_bar_follows()
    {
        var player = game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var (gold, money) = (player.Gold, player.Money);
        Assert.Equal($"- {gold} {money}", Texts(bar));

        game.Tap(bar.m_StatusBarItems[2].m_Button);
        game.Answer(confirm: false);
        Assert.Equal(gold, player.Gold);

        game.Tap(bar.m_StatusBarItems[2].m_Button);
        game.Answer(confirm: true);
        game.Until(() => game.LastToast == "获得1000金钱！");
        Assert.Equal($"- {gold - 100} {money + 1000}", Texts(bar));

        // Spends until a further purchase can't be paid: 250 gold goes to 150, then 50, and the
        // loop ends. The extra purchase after it must be refused.
        while (player.Gold >= 100)
            Buy();
        Buy();
        Assert.Equal("元宝不足", game.LastToast);
        Assert.Empty(game.Errors);

        void Buy()
        {
            game.Tap(bar.m_StatusBarItems[2].m_Button);
            game.Answer(confirm: true);
            // A fixed wait, because the toast of the purchase before may still hold the same text
            // and would end a wait for it at once.
            game.Wait(0.5f);
        }
    }

    [Fact]
    public void The_price_is_the_one_of_the_tables()
    {
        game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var row = KeyValuesBean.Get("buy_money_gold")!;
        var before = row.value;
        // The lobby is already open here, so the question shows 50 only if the price is read at
        // the tap.
        row.value = "50";
        try
        {
            game.Tap(bar.m_StatusBarItems[2].m_Button);
            Assert.Equal("确定要用50元宝购买1000金钱吗？", game.Question);
            game.Answer(confirm: false);
        }
        finally
        {
            row.value = before;
        }
    }

    [Fact]
    public void Each_bar_shows_its_own_things_and_forgets_those_before()
    {
        var player = game.NewPlayer();
        var bar = Lobby().m_StatusBarWidget;
        var api = GameHostApiCtrl.Current!;
        game.World.Complete(api.AddItemForTest("RogueLike货币", 460));

        bar.BindChallengeTicketBar(api);
        Assert.Equal($"{player.ChallengeTicket}/10 {player.KeyPiece} {player.Money}", Texts(bar));
        bar.BindZhuziBar(api);
        Assert.Equal($"{player.GetItemCount("祈福灵珠")} {player.Gold} {player.Money}", Texts(bar));
        bar.BindBar(api, ["钥匙碎片", "RogueLike货币"]);
        // Two names are bound to three slots, so the last one is hidden.
        Assert.Equal($"{player.KeyPiece} 460 -", Texts(bar));

        // The bar isn't bound again: the 465 must come through the change event.
        game.World.Complete(api.AddItemForTest("RogueLike货币", 5));
        Assert.Equal($"{player.KeyPiece} 465 -", Texts(bar));
        Assert.Throws<ArgumentException>(() => bar.BindBar(api, ["没有的东西"]));

        UIManager.Instance.CloseAllWindows();
        // Closing the windows must detach the bar from the player and from the item, or both would
        // go on calling a closed window.
        Assert.False(player.AnyPropChangedReceiver);
        Assert.False(player.GetItemByKey("RogueLike货币")!.AnyPropChangedReceiver);
        Assert.Empty(game.Errors);
    }

    private static string Texts(StatusBarWidget bar) => string.Join(' ', bar.m_StatusBarItems.Select(item => item.IsActive ? item.m_Text.Text : "-"));

    private MainPanel Lobby()
    {
        // The story of the first visit isn't told again.
        game.World.Complete(K7.ServerAPI.GameHostApiCtrl.Current!.SetKeyValues("hint_lobby", "1"));
        return game.Open<MainPanel>();
    }
}
