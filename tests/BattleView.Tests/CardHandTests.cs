/*
 * Tests the hand of battle cards by loading the battle scenes, drawing cards through the shared
 * utils, letting frames pass with Step and pressing at the pixels where the cards lie. Cards made
 * by Draw write their taps and drags into the list told, which the tests compare with the presses
 * they made. Cards travel to their places over time, so a test steps the world before it measures
 * or presses. The last test loads a separate table scene and goes by that scene's own hand and
 * graveyard.
 */
using Tools.UI.Card;

namespace BattleViewTests;

/// <summary>The cards at the lower edge of the battle screen.</summary>
public sealed class CardHandTests : BattleStage
{
    private readonly FanletUtils utils;
    private readonly Camera lens;
    private readonly List<string> told = [];

    public CardHandTests()
    {
        // Taking Result waits for both scenes, because BattleController.I and its camera are read
        // right after them.
        _ = World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        (utils, lens) = (BattleController.I!.m_CardController.m_CardUtil, BattleController.I.m_CardUICamera);
    }

    /// <summary>
    /// The id goes into the recorded text, so "tap 1" tells which card was hit and not only that
    /// one was.
    /// </summary>
    private FanletHandComponent Draw(int id, bool moves = false)
    {
        var card = (moves ? utils.K7DrawDartCard(id, "qi_ye") : utils.K7DrawCard(id, "huichunPVE")).Get<FanletHandComponent>()!;
        card.MyInput.OnPointerUp = _ => told.Add($"tap {id}");
        card.MyInput.OnBeginDrag = _ => told.Add($"drag {id}");
        return card;
    }

    /// <summary>
    /// Computed anew at each call, so a press lands where the card is at that moment, even if it
    /// has moved since the last one.
    /// </summary>
    private Vector2 On(FanletHandComponent card) => lens.ToScreen(card.Transform.Position);

    [Fact]
    public void Cards_settle_at_their_places_in_the_picture()
    {
        var cards = Enumerable.Range(0, 4).Select(id => Draw(id)).ToList();
        var moves = Enumerable.Range(4, 4).Select(id => Draw(id, moves: true)).ToList();
        Step(6);
        // Neighbours lie about 163.5 pixels apart, which rounding shows as steps of 164, 163 and
        // 164.
        Assert.Equal([898, 1062, 1225, 1389], cards.Select(card => MathF.Round(On(card).x)));
        // Angles run from 0 to 360, so 358 and 353 mean -2 and -7: from 8 degrees on, each card
        // leans 5 degrees further than the one before.
        Assert.Equal([8, 3, 358, 353], cards.Select(card => MathF.Round(card.Transform.Euler.z)));
        Assert.All(moves, card => Assert.Equal(0, card.Transform.Euler.z));
        Assert.True(On(moves[^1]).x < On(cards[0]).x - 100);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_tap_and_a_drag_each_count_once()
    {
        var (tapped, dragged, move) = (Draw(1), Draw(2), Draw(3, moves: true));
        Step(4);
        World.Tap(On(tapped));
        World.Drag(On(dragged), new(0, 300));
        World.Tap(On(move));
        // Comparing the whole list also proves that the drag did not end in an extra tap.
        Assert.Equal(["tap 1", "drag 2", "tap 3"], told);

        // Neither a chosen card nor the others of its hand hear another press.
        utils.K7SelectMoveCard(3);
        // With a card chosen in both groups, the three taps below must leave the count at 3; only
        // after the selection is cancelled does a tap make it 4.
        utils.K7SelectCard(1);
        Step(1);
        World.Tap(On(move));
        World.Tap(On(tapped));
        World.Tap(On(dragged));
        Assert.Equal(3, told.Count);
        utils.K7CancelSelect();
        Step(1);
        World.Tap(On(tapped));
        Assert.Equal(4, told.Count);
    }

    [Fact]
    public void A_card_that_was_disabled_on_its_way_can_be_used_later()
    {
        var card = Draw(1);
        // A tenth of a second leaves the card still travelling, so it is disabled in the middle of
        // its motion.
        Step(0.1f);
        card.Disable();
        Step(4);
        World.Tap(On(card));
        Assert.True(card.IsDisabled);
        Assert.Empty(told);
        card.Enable();
        Step(0.5f);
        World.Tap(On(card));
        Assert.Equal(["tap 1"], told);
        // The distance from default, the zero vector, is the length of a scale. A ratio of 1 means
        // that the interrupted card still grew to the template's full size.
        Assert.Equal(1, Vector3.Distance(card.Transform.LocalScale, default) / Vector3.Distance(utils.cardTemplate.Transform.LocalScale, default), 0.02f);
    }

    [Fact]
    public void A_dragged_card_stands_above_the_hand_until_the_pointer_returns_there()
    {
        var card = Draw(1);
        Step(4);
        var level = card.Transform.Position.y;
        // The pointer is moved high up before the card is selected, so the drag starts with the
        // pointer away from the hand.
        World.MoveTo(new(960, 700));
        utils.K7SelectCard(1, isDragging: true);
        Step(1);
        Assert.Equal(level + 1, card.Transform.Position.y, 0.02f);
        World.MoveTo(new(960, 20));
        Step(1);
        Assert.Equal(level, card.Transform.Position.y, 0.02f);
    }

    [Fact]
    public void One_that_is_let_go_on_its_way_still_finds_its_place()
    {
        var (first, second) = (Draw(1), Draw(2));
        Step(0.3f);
        // Both the selection and its cancelling fall into the time when the cards are still on
        // their way.
        utils.K7SelectCard(2);
        Step(0.3f);
        utils.K7CancelSelect();
        Step(4);
        Assert.Equal(1.514f, second.Transform.Position.x - first.Transform.Position.x, 0.01f);
    }

    [Fact]
    public void Played_cards_leave_and_the_others_close_the_gap()
    {
        var cards = Enumerable.Range(0, 3).Select(id => Draw(id)).ToList();
        Step(3);
        var middle = cards[1].Transform.Position.x;
        utils.K7PlayCard(0);
        cards[0].Owner.Destroy();
        Step(3);
        // Two cards centre themselves where three lay, so the former middle one moves left by half
        // the spacing of 1.514, which is 0.757.
        Assert.Equal(middle - 0.757f, cards[1].Transform.Position.x, 0.02f);
        utils.K7ShuffleCard();
        Step(0.1f);
        Assert.All(cards, card => Assert.True(card.IsGone()));
        Assert.Empty(utils.CardHand.Cards);
    }

    [Fact]
    public void The_table_plays_what_is_let_go_over_it()
    {
        _ = World.Scenes.Load("Assets/Scenes/CardTable").Result;
        Step(4);
        var (hand, camera) = (World.Scenes.Only<FanletHand>()!, World.Scenes.First<FanletCamera>()!.uiCamera);
        var (first, second) = (hand.Cards[0], hand.Cards[1]);
        World.Drag(camera.ToScreen(first.Transform.Position), new(0, 400));
        Step(1);
        World.Tap(camera.ToScreen(second.Transform.Position));
        Step(1);
        // Single demands exactly one card in the graveyard: the dragged card was played, while the
        // tapped one was only selected.
        Assert.Same(first, Assert.Single(World.Scenes.Only<FanletGraveyard>()!.Cards));
        Assert.True(second.IsSelecting);
        World.Tap((Vector2)camera.ToScreen(World.Scenes.First<FanletDrawerClick>()!.Transform.Position));
        Assert.Equal(4, hand.Cards.Count);
        Assert.Empty(Errors);
    }
}
