/*
 * Shows the sample battle and checks what a player would see: fighters, status bars, damage
 * numbers, the card hand and the result panel. The constructor starts the battle, after which
 * tests reach fighters by their object names and the screen through BattleController.I. Most calls
 * only begin something, so Step lets frames pass before the outcome is read. Tests that count
 * texts or measure cards first switch the sample off, so that its own course does not disturb
 * them.
 */
namespace BattleViewTests;

public sealed class SampleBattleTests : BattleStage
{
    private readonly SampleBattle battle;

    public SampleBattleTests() => battle = SampleBattle.Show(World);

    private static BattleController Hud => BattleController.I!;

    private BattleRoleView Fighter(string name) => World.Scenes.Find(name)!.Get<BattleRoleView>()!;

    [Fact]
    public void It_runs_without_complaint_and_everybody_stands_on_the_screen()
    {
        Step(4);
        Assert.Empty(Errors);
        Assert.All(World.Scenes.All<BattleRoleView>(), view =>
        {
            var screen = Camera.Main!.ToScreen(view.Transform.Position);
            Assert.True(new Rect(0, 0, World.Screen.Width, World.Screen.Height).Contains(screen), $"{view.Name} stands outside the screen");
        });
    }

    [Fact]
    public void A_status_bar_floats_over_its_fighter_and_leaves_with_him()
    {
        var view = Fighter("shi_pan");
        var bar = view.m_RoleStatBar!;
        Step(0.1f);
        var before = bar.Transform.Position;
        view.Transform.Position += new Vector3(2, 0, 0);
        Step(0.1f);
        var camera = Camera.Main!;
        // Projects the new and the old place to learn how many pixels two units of the world cover
        // here; dividing by PixelsPerUnit below turns that into the canvas's own measure.
        var moved = camera.ToScreen(view.Transform.Position) - camera.ToScreen(view.Transform.Position - new Vector3(2, 0, 0));
        Assert.Equal(moved.x / bar.Owner.GetAbove<Canvas>()!.PixelsPerUnit, bar.Transform.Position.x - before.x, 0.5f);

        view.Owner.Destroy();
        Step(0.1f);
        Assert.True(bar.IsGone());
    }

    /// <summary>
    /// Both bars are measured against the greatest life: 500 of 1000 fills half, and 1500 of 1000
    /// is cut to 1. A shield of 0 also hides its bar.
    /// </summary>
    [Theory]
    [InlineData(500, 1500, 1000, 0.5f, 1, true)]
    [InlineData(1000, 0, 1000, 1, 0, false)]
    public void A_shield_lies_over_life_and_is_no_longer(int life, int shield, int most, float bar, float shieldBar, bool isShielded)
    {
        var status = Fighter("shi_pan").m_RoleStatBar!;
        status.SetHpVal(life, shield, most);
        Assert.Equal((bar, shieldBar, isShielded), (status.m_HpBar.HpBar.Amount, status.m_ShieldBar.HpBar.Amount, status.m_ShieldBar.Owner.Active));
    }

    [Fact]
    public void A_lost_part_of_life_stays_pale_for_a_moment()
    {
        var bar = Fighter("shi_pan").m_RoleStatBar!.m_HpBar;
        Step(2);
        bar.Value = bar.MaxValue * 0.25f;
        Step(0.2f);
        // The real bar drops at once, while the pale one still stands at 0.72 after 0.2 seconds
        // and reaches 0.25 only later.
        Assert.Equal((0.25f, 0.72f), (bar.HpBar.Amount, bar.Lost!.Amount));
        Step(2);
        Assert.Equal(0.25f, bar.Lost.Amount);
    }

    /// <summary>
    /// A hit of 1501 is written at size 36, and one of 1500 with a colour of its own at 33.6 with
    /// an exclamation mark. Without a colour, FFF7E6 is used.
    /// </summary>
    [Theory]
    [InlineData(1501, null, "<color=#FFF7E6><size=36>-1501</size></color>")]
    [InlineData(1500, "F6ED19", "<color=#F6ED19><size=33.6>-1500!</size></color>")]
    [InlineData(0, "", "<color=#FFF7E6><size=24>-0</size></color>")]
    public void Greater_damage_is_written_larger(int damage, string? color, string written)
    {
        // A hit from the running sample would add a second text, and Single accepts only one.
        battle.Enabled = false;
        Fighter("shi_pan").ShowDamage(damage, false, color);
        Assert.Equal(written, Assert.Single(World.Scenes.All<FloatingText>()).m_Text.Text);
        Step(1);
        Assert.Empty(World.Scenes.All<FloatingText>());
    }

    [Fact]
    public void Who_falls_lies_where_he_fell_until_he_is_revived()
    {
        var view = Fighter("shi_pan");
        view.StunAnim(1);
        Step(0.2f);
        Assert.Equal("stun", view.m_Animator.State);
        // Called 0.2 seconds after the stun began, so death has to take over from it. The numbers
        // are x and z, hence the place (2, 0, -1).
        view.ShowDeath(2, -1, canRevive: true);
        Step(0.2f);
        Assert.Equal(("death", new Vector3(2, 0, -1), true), (view.m_Animator.State, view.Transform.Position, view.m_RoleStatBar!.m_ReviveBar.Active));
        view.ShowRevive();
        Step(0.2f);
        Assert.Equal(("idle", false), (view.m_Animator.State, view.m_RoleStatBar.m_ReviveBar.Active));
    }

    [Fact]
    public void A_blink_ends_with_the_colours_from_before_it()
    {
        var character = Fighter("shi_pan").m_K7Character;
        var material = Assert.Single(character.mats);
        // An unusual colour is set first, so that its return proves a restoring of the earlier
        // colour and not a reset to some standard one.
        material.BaseColor = new(0.5f, 0.4f, 0.3f);
        character.BlinkColor(Color.White, 0.15f, BlinkColorMode.ColorAdd);
        // A blink asked for during another has no effect. The colour stays at the first one's sum,
        // 0.5 + 1 = 1.5 with alpha 1 + 1 = 2, and ends on the first one's time of 0.15, not after
        // 9.
        character.BlinkColor(Color.Red, 9, BlinkColorMode.ColorSwitch);
        Assert.Equal(new Color(1.5f, 1.4f, 1.3f, 2), material.BaseColor);
        Step(0.2f);
        Assert.Equal(new Color(0.5f, 0.4f, 0.3f), material.BaseColor);
    }

    [Fact]
    public void A_blow_throws_him_back_for_a_moment()
    {
        var view = Fighter("shi_pan");
        var model = view.m_RoleModel.Transform;
        view.ShowDamage(900, showHitReaction: true, color: null);
        Step(0.04f);
        // The product with the forward direction is negative behind him. Only the model is pushed
        // back, measured from the fighter's own place, and it must return to exactly zero.
        Assert.InRange(Vector3.Dot(model.Position - view.Transform.Position, view.Transform.Forward), -0.12f, -0.05f);
        Step(0.3f);
        Assert.Equal(default, model.LocalPosition);
    }

    [Fact]
    public void Four_cards_lie_in_a_fan_and_a_chosen_one_stands_upright_above_it()
    {
        battle.Enabled = false;
        Step(4);
        var cards = Hud.m_CardController.m_CardUtil.CardHand.Cards;
        Assert.Equal([8, 3, 358, 353], cards.Select(card => MathF.Round(card.Transform.Euler.z)));
        // The list of the hand runs from left to right, so an index also tells the place in the
        // fan.
        Assert.Equal(cards.OrderBy(card => card.Transform.Position.x), cards);

        var below = cards[2].Transform.Position.y;
        // The argument is a card's id, which here agrees with its index in the list. The card
        // gives up its tilt of 358, or -2 degrees, while it is chosen and takes it back
        // afterwards.
        Hud.m_CardController.m_CardUtil.K7SelectCard(2);
        Step(2);
        Assert.True(cards[2].Transform.Position.y > below + 0.1f);
        Assert.Equal(0, cards[2].Transform.Euler.z, 0.1f);
        Hud.m_CardController.m_CardUtil.K7CancelSelect();
        Step(2);
        Assert.Equal((below, 358), (cards[2].Transform.Position.y, MathF.Round(cards[2].Transform.Euler.z)));
    }

    [Fact]
    public void A_card_rises_while_it_is_pointed_at()
    {
        battle.Enabled = false;
        Step(4);
        var card = Hud.m_CardController.m_CardUtil.CardHand.Cards[0];
        // Taken while the card is at rest, so the pointer aims at its resting place.
        var place = Hud.m_CardUICamera.ToScreen(card.Transform.Position);
        World.MoveTo((Vector2)place);
        Step(0.3f);
        // Only the face rises inside the card, so its local position is measured.
        var face = card.Owner.Get<CardItem>()!.m_Face;
        Assert.True(face.LocalPosition.y > 0.1f);
        World.MoveTo(new Vector2(place.x, World.Screen.Height / 2f));
        Step(0.3f);
        Assert.Equal(0, face.LocalPosition.y);
    }

    [Fact]
    public void The_result_covers_the_battle_until_it_is_closed()
    {
        var closed = 0;
        Hud.m_OverPanel.ShowResult(isWin: false, () => closed++);
        Step(0.5f);
        Assert.Equal((false, true, false), (Hud.m_OverPanel.m_Win.Active, Hud.m_OverPanel.m_Lose.Active, Hud.m_CardController.Owner.Active));
        World.Tap(Hud.m_OverPanel.m_CloseButton);
        Step(0.1f);
        // A single tap must call the callback exactly once, hide the panel and bring back the
        // cards that were hidden with the result.
        Assert.Equal((1, false, true), (closed, Hud.m_OverPanel.Owner.Active, Hud.m_CardController.Owner.Active));
        Assert.Empty(Errors);
    }
}
