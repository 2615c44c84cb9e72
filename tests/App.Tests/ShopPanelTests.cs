/*
 * Drives the shop through its real buttons and compares what the panel shows with what the player
 * owns afterwards. Each test begins with a new player, and those that need the panel open it with
 * two tabs, choose goods by name, and buy through question and bonus window. The helpers wait
 * until the connecting window is gone, since purchases are answered by the host and the panel can
 * be read only after that. One test goes round the panel and calls the purchase directly, to
 * change the purse while the question is open.
 */
using K7.ServerAPI;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class ShopPanelTests(WholeGame game)
{
    [Fact]
    public void An_orb_is_bought_for_gold()
    {
        var player = game.NewPlayer();
        var (gold, orbs) = (player.Gold, player.GetItemCount(PrayPanel.Orb));
        var shop = Open();
        Assert.False(shop.Detail.IsActive);
        Choose(shop, "祈福灵珠");
        Assert.Equal(("祈福灵珠", $"300/{gold}", "每日限购:10/10"), (shop.m_NameText.Text, shop.m_PriceText.Text, shop.m_LimitText.Text));

        game.Tap(shop.m_BuyButton);
        game.Until(() => game.Question is not null);
        Assert.Equal("确认订单信息\n商品名称:祈福灵珠\n购买数量:1\n商品总价:元宝×300", game.Question);
        // Declining comes first: the gold must be untouched before the same goods are really
        // bought.
        game.Answer(confirm: false);
        Idle();
        Assert.Equal(gold, player.Gold);

        Buy(shop);
        Assert.Equal((gold - 300, orbs + 1), (player.Gold, player.GetItemCount(PrayPanel.Orb)));
        Assert.Equal("每日限购:9/10", shop.m_LimitText.Text);
        Assert.Equal($"{gold - 300}", shop.m_StatusBarWidget.m_StatusBarItems[1].m_Text.Text);
        Assert.False(shop.m_BuyButton.Interactable);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_the_host_refuses_is_not_bought()
    {
        var player = game.NewPlayer();
        var api = GameHostApiCtrl.Current!;
        var orb = game.World.Complete(api.GetShopItem(ShopPanel.MainShop, PrayPanel.Orb));
        // The task is kept and not completed here, because it can't end before the question is
        // answered further down.
        var bought = TransactionHelper.Buy(orb, ShopPanel.MainShop, 1);
        game.Until(() => game.Question is not null);
        game.Wait(0.3f);
        // His gold goes while he thinks about it.
        game.World.Complete(api.AddGold(-player.Gold));
        // Counted after the gold is gone and before the answer, so the later comparison covers
        // just the refused purchase.
        var orbs = player.GetItemCount(PrayPanel.Orb);
        game.Answer(confirm: true);
        game.Until(() => game.LastToast == "购买失败");
        Assert.False(game.World.Complete(bought));
        Assert.Equal(orbs, player.GetItemCount(PrayPanel.Orb));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Nobody_buys_more_than_the_limit_or_than_he_can_pay()
    {
        var player = game.NewPlayer();
        // Enough money is given that the daily limit and not the purse decides the greatest count.
        game.World.Complete(GameHostApiCtrl.Current!.GetMoneyForTest(10_000));
        var shop = Open();
        Choose(shop, "挑战券");
        Assert.False(shop.m_SubButton.Interactable);
        game.Tap(shop.m_MaxButton);
        // The limit of 3 stops the count, and 3 × 1800 makes the 5400.
        Assert.Equal(("3", $"5400/{player.Money}"), (shop.m_CountText.Text, shop.m_PriceText.Text));
        Assert.False(shop.m_AddButton.Interactable);
        // One down and one up leaves the count at 3 again, so the purchase uses up the whole limit
        // and leaves 0/3.
        game.Tap(shop.m_SubButton);
        game.Tap(shop.m_AddButton);
        Buy(shop);
        Assert.Equal("每日限购:0/3", shop.m_LimitText.Text);
        Assert.False(shop.m_BuyButton.Interactable);
        Assert.True(Find(shop, "挑战券").SoldOut.Active);
        Assert.False(Find(shop, "祈福灵珠").SoldOut.Active);

        Choose(shop, "鸣金");
        Assert.Equal("无限制", shop.m_LimitText.Text);
        game.Tap(shop.m_MaxButton);
        // Without a limit the purse decides. The division drops the rest: 4700 money at 800 each
        // would give 5.
        Assert.Equal($"{player.Money / 800}", shop.m_CountText.Text);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Each_tab_has_its_own_goods()
    {
        game.NewPlayer();
        var shop = Open();
        Choose(shop, "祈福灵珠");
        game.Tap(shop.m_Toggles[1]);
        Idle();
        Assert.False(shop.Detail.IsActive);
        // What a hero can do, as he is at first.
        Choose(shop, "石磐");
        Assert.StartsWith("生命值：", shop.m_DescText.Text, StringComparison.Ordinal);

        // Showing the tabs again on an open panel must go back to the first one and replace its
        // goods. Rows left over would make the count below more than 1.
        shop.Show([ShopPanel.MainShop, "行侠商店"]);
        Idle();
        Assert.True(shop.m_Toggles[0].IsOn);
        Assert.Equal(1, Goods(shop).Count(item => item.m_BonusItemUI.m_NameText.Text == "祈福灵珠"));
        Assert.Empty(game.Errors);
    }

    private ShopPanel Open()
    {
        var shop = game.Open<ShopPanel>();
        shop.Show([ShopPanel.MainShop, "行侠商店"]);
        Idle();
        return shop;
    }

    /// <summary>Until the host has answered, and nothing covers the screen.</summary>
    private void Idle()
    {
        game.Until(() => !game.IsOpen<ConnectingPanel>());
        game.Wait(0.5f);
    }

    /// <summary>
    /// Scrolls the item into view before tapping it. Position 1 is the top, so the item at index 3
    /// of 12 gives 1 - 3/12 = 0.75. The cast to float keeps the division from dropping to 0.
    /// </summary>
    private void Choose(ShopPanel shop, string name)
    {
        var item = Find(shop, name);
        var goods = Goods(shop).ToList();
        shop.m_ShopRoot.Owner.GetAbove<Engine.ScrollView>()!.VerticalPosition = 1 - (float)goods.IndexOf(item) / goods.Count;
        game.Tap(item);
        game.Wait(0.5f);
    }

    /// <summary>
    /// Needs goods that are already chosen and can be paid for, otherwise the wait for the question
    /// or the bonus window fails. It returns with the bonus window closed, so the shop can be
    /// tapped again.
    /// </summary>
    private void Buy(ShopPanel shop)
    {
        game.Tap(shop.m_BuyButton);
        game.Until(() => game.Question is not null);
        game.Answer(confirm: true);
        game.Until(game.IsOpen<ShowBonusPanel>);
        game.Wait(0.3f);
        game.Tap(game.Window<ShowBonusPanel>().m_BackButton);
        Idle();
    }

    /// <summary>
    /// Looks through the rows as they are now and throws if the name isn't among them, so look
    /// again after a change of tab.
    /// </summary>
    private static ShopItemUI Find(ShopPanel shop, string name) => Goods(shop).First(item => item.m_BonusItemUI.m_NameText.Text == name);

    private static IEnumerable<ShopItemUI> Goods(ShopPanel shop) => shop.m_ShopRoot.Children.ToArray().Select(child => child.Owner.Get<ShopItemUI>()!);
}
