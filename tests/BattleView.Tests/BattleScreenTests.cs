/*
 * Drives the battle's screen without a battle: the tests call BattleView as a battle would, with
 * full syncs, partial syncs and single events, and then look at the scene and at the calls that
 * arrive in room.Sent. The constructor loads the scenes and connects the room, and Begin starts
 * the battle and tells the two roles; most tests call it first. Step lets time pass, which views,
 * cards and texts need to reach their places. World.Tap and World.MoveTo stand for the player's
 * pointer.
 */
using K7.BattleGUI.BattleIndicator;
using K7.BattleSystem;
using QinglanValley;

namespace BattleViewTests;

/// <summary>The battle's screen, told by hand what happens.</summary>
public sealed class BattleScreenTests : BattleStage
{
    private const int Hero = 1, Enemy = 2;

    private readonly BattleView screen;
    private readonly Room room = new();
    /// <summary>
    /// The screen holds on to the records it is given. A test may change field.Time or hero.PosX
    /// later and see the effect without another sync.
    /// </summary>
    private readonly FieldInfo field = new();
    private readonly TeamInfo own = new() { Roles = [Hero], SelCardId = -1 }, other = new() { Id = 1, Roles = [Enemy], SelCardId = -1 };
    private readonly RoleInfo
        hero = new() { Id = Hero, Key = "shi_pan", Level = 10, PosX = -3, RotW = 1, Hp = 900, MaxHp = 1000 },
        enemy = new() { Id = Enemy, Tid = 1, Key = "duan_bei", Level = 10, PosX = 3, RotW = 1, Hp = 900, MaxHp = 1000 };

    public BattleScreenTests()
    {
        ReadRules();
        // The order matters: the level comes first, the battle scene is added on top of it, and
        // only then is there a BattleView.I to fetch.
        _ = World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        screen = BattleView.I!;
        // From here on, what the player does ends up as calls in room.Sent.
        screen.SetPvpServer(room);
    }

    private static BattleController Hud => BattleController.I!;

    /// <summary>
    /// Keeps the order the screen needs: start, full state, ready, begin. The step gives the views
    /// time to appear. It may be called again on the same screen for a next battle.
    /// </summary>
    private void Begin()
    {
        World.Complete(screen.StartBattle("", null));
        Tell();
        screen.Ready(0);
        screen.Begin(0);
        Step(0.1f);
    }

    /// <summary>Everything, as the battle does when somebody has come.</summary>
    private void Tell(params RoleInfo[] roles) => screen.FullSync(field, [own, other], roles.Length > 0 ? roles : [hero, enemy], [
        new() { Id = 7, Rid = Hero, Key = "shi_pan", AssetKey = "shi_pan_aoyi", Type = BattleCardType.RoleAoyiCard },
    ]);

    /// <summary>Cards that can be played, in the player's hand.</summary>
    private List<CardItem> Deal(params int[] ids)
    {
        // Describes the cards first, because the hand in HandPile names them only by id. Without
        // ids the hand is empty.
        screen.DoBattleFullSyncCardInfo([.. ids.Select(static id => new CardInfo
        {
            Id = id, Rid = Hero, Key = "shi_pan", AssetKey = "shi_pan_aoyi", Type = BattleCardType.RoleAoyiCard, CanUse = true,
        })]);
        own.HandPile = ids;
        screen.Sync(null, [own], null, null);
        // Three seconds bring the cards to rest, but they are also long enough without a word from
        // the room for the ConnectingPanel to appear; the sync below takes it away again.
        Step(3);
        // The room still speaks.
        screen.Sync(field, null, null, null);
        Step(0.1f);
        // The preview of the next card is a CardItem too but not part of the hand. Sorting by id
        // makes cards[0] the lowest id, wherever it lies.
        return [.. World.Scenes.All<CardItem>().Where(static card => card != Hud.m_CardController.m_NextCardItem).OrderBy(static card => card.CardInfo.Id)];
    }

    /// <summary>
    /// Cards are seen by their own camera, the field by the main one, so the two kinds of places
    /// need different conversions.
    /// </summary>
    private void Tap(CardItem card) => World.Tap((Vector2)Hud.m_CardUICamera.ToScreen(card.Transform.Position));

    /// <summary>
    /// A point on the ground; z is what a RoleInfo calls PosY.
    /// </summary>
    private Vector2 At(float x, float z) => (Vector2)Camera.Main!.ToScreen(new(x, 0, z));

    [Fact]
    public void Who_is_gone_stays_gone_when_others_come()
    {
        Begin();
        screen.DoRoleDestroy(Enemy);
        Step(0.5f);
        // The full sync still lists the destroyed enemy, and a call to create him follows as well.
        // Neither may bring him back, while the newcomer with id 3 has to appear.
        Tell(hero, enemy, new() { Id = 3, Tid = 1, Key = "ye_lang", RotW = 1, Hp = 1, MaxHp = 5, IsSummon = true });
        screen.DoCreateRoleView(Enemy);
        screen.DoCreateRoleView(3);
        Step(0.1f);
        Assert.Equal([Hero, 3], World.Scenes.All<BattleRoleView>().Select(view => view.Uid).Order());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_becomes_somebody_else_looks_like_him_and_keeps_what_clings_to_him(bool isEverythingTold)
    {
        Begin();
        Assert.True(screen.TryGetRoleView(Enemy, out var view));
        screen.DoPlayBuffEffect(Enemy, "晕眩", 99);
        // Kept from before the change, to see that the old figure is really gone and not merely
        // joined by a new one.
        var before = view.GetBelow<Figure>()!;
        // Same id, different key: the view has to stay and only its looks may change. The theory
        // sends this once in a full and once in a partial sync.
        RoleInfo changed = new() { Id = Enemy, Tid = 1, Key = "shanfei_dao", Level = 10, PosX = 3, RotW = 1, Hp = 900, MaxHp = 2000 };
        if (isEverythingTold)
            Tell(hero, changed);
        else
            screen.Sync(null, null, [changed], null);
        Step(0.1f);
        Assert.True(before.IsGone());
        Assert.Equal(("shanfei_dao", BattleAssetLoader.Get<RoleAsset>("shanfei_dao")!.Name), (view.GetBelow<Figure>()!.Character, view.m_RoleStatBar!.m_NameText.Text));
        // One sign exactly: it must neither go with the old figure nor be put on a second time.
        Assert.Single(view.Owner.AllBelow<BuffSign>());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Nobody_hides_another_nor_his_numbers()
    {
        // Four roles of both teams, all told to stand on the same spot.
        RoleInfo[] crowd = [.. Enumerable.Range(1, 4).Select(id => new RoleInfo { Id = id, Tid = id % 2, Key = "shi_pan", PosX = 1, RotW = 1, Hp = 9, MaxHp = 9 })];
        Begin();
        Tell(crowd);
        // Gives the views time to move apart.
        Step(3);
        var views = World.Scenes.All<BattleRoleView>();
        Assert.Equal(4, views.Count);
        Apart(views, (one, other) => Vector3.Distance(one.Transform.Position, other.Transform.Position) > 0.6f);
        // Bars may share a height if they are far enough apart sideways, and the other way round.
        Apart(views, (one, other) => MathF.Abs(one.m_RoleStatBar!.Transform.Position.y - other.m_RoleStatBar!.Transform.Position.y) > 20
            || MathF.Abs(one.m_RoleStatBar.Transform.Position.x - other.m_RoleStatBar.Transform.Position.x) > 100);

        // Eight numbers from one role in the same frame; they have to be given separate places
        // before any of them has moved.
        for (var i = 0; i < 8; i++)
            views[0].ShowDamage(100 + i, false, "");
        var texts = World.Scenes.All<FloatingText>();
        Assert.Equal(8, texts.Count);
        Apart(texts, (one, other) => !one.Room.Touches(other.Room));

        // Nor does one that has flown for a while run into the next.
        Step(2);
        for (var i = 0; i < 8; i++)
        {
            views[0].ShowStateText($"朱毒 +{i}", "", "");
            Step(0.1f);
            // Compares where the texts are now and not where they started, since an older one may
            // drift into the place of a newer one.
            Apart([.. World.Scenes.All<FloatingText>()], (one, other) => !Now(one).Touches(Now(other)));
        }

        // Keeps the size of the text's room and puts its centre where the text is at this moment.
        static Rect Now(FloatingText text) =>
            text.Room with { x = text.Transform.Position.x - text.Room.width / 2, y = text.Transform.Position.y - text.Room.height / 2 };

        // Takes each pair once, so four views make 3+2+1 = 6 pairs. A list of fewer than two
        // passes unseen, which is why the counts are checked separately above.
        static void Apart<T>(IReadOnlyList<T> all, Func<T, T, bool> areApart) =>
            Assert.All(all.SelectMany((one, at) => all.Skip(at + 1).Select(other => (one, other))), pair => Assert.True(areApart(pair.one, pair.other)));
    }

    /// <summary>He carries a stone on his back, and they wait for the player as long as he likes.</summary>
    [Fact]
    public void A_broad_boss_leaves_the_face_behind_him_free()
    {
        Begin();
        Tell(
            new() { Id = 1, Tid = 1, Key = "duan_bei", PosX = 8, PosY = 1, RotW = 1, Hp = 9, MaxHp = 9, State = BattleRoleState.OnBench },
            new() { Id = 2, Tid = 1, Key = "guling_po", PosX = 8, PosY = 3, RotW = 1, Hp = 9, MaxHp = 9, State = BattleRoleState.OnBench });
        Step(3);
        var views = World.Scenes.All<BattleRoleView>();
        // Both are told to stand at x = 8; the screen itself has to set their places more than 1
        // apart sideways.
        Assert.True(MathF.Abs(views[0].Stand.x - views[1].Stand.x) > 1);
    }

    /// <summary>As teams stand before a fight, and where some of them meet.</summary>
    [Fact]
    public void No_status_bar_lies_on_a_face()
    {
        (float X, float Z)[] places = [(-9, 3), (-9, 1), (-9, -1), (-9, -3), (8, 0), (8, 1), (8, -2), (8, 3), (0, 0), (0.5f, 0), (1, 0.5f), (0.5f, -0.5f)];
        Begin();
        // The sign of x decides the team. Only the four at -9 sit on the bench; the rest fight,
        // four of them crowded around the middle.
        Tell([.. places.Select(static (place, at) => new RoleInfo
        {
            Id = at + 1, Tid = place.X > 0 ? 1 : 0, Key = "shi_pan", PosX = place.X, PosY = place.Z, RotW = 1, Hp = 9, MaxHp = 9,
            State = place.X < -8 ? BattleRoleState.OnBench : BattleRoleState.IsFighting,
        })]);
        Step(3);
        var bars = World.Scenes.All<BattleRoleView>().Select(static view => view.m_RoleStatBar!).ToList();
        Assert.Equal(places.Length, bars.Count);
        // Runs through the pairs in both directions, because a bar lying on a neighbour's face
        // says nothing about the reverse.
        Assert.All(bars, bar => Assert.All(bars.Where(other => other != bar), other =>
        {
            // The share of the face that is hidden, as area over area; up to a fifth is allowed.
            var covered = bar.Seen.Intersect(other.Face);
            Assert.InRange(covered.width * covered.height / (other.Face.width * other.Face.height), 0, 0.2f);
        }));
    }

    [Fact]
    public void Who_waits_for_a_silent_room_is_told()
    {
        Begin();
        // Two seconds without a sync are enough for the panel to come up.
        Step(2);
        Assert.NotNull(UIManager.Instance.GetWindow<ConnectingPanel>());
        // Any word from the room ends the waiting, even a sync that carries nothing but the field.
        screen.Sync(field, null, null, null);
        Step(0.1f);
        Assert.Null(UIManager.Instance.GetWindow<ConnectingPanel>());
    }

    /// <summary>Numbers rise beside the names and the lives of all who stand there.</summary>
    [Fact]
    public void No_number_covers_a_status_bar()
    {
        Begin();
        // The five stand in a slanting row, each 0.7 further right and 0.8 further back, so that
        // numbers rising from one pass near the bars of others.
        Tell([.. Enumerable.Range(1, 5).Select(id => new RoleInfo { Id = id, Tid = id % 2, Key = "shi_pan", PosX = id * 0.7f, PosY = id * 0.8f, RotW = 1, Hp = 9, MaxHp = 9 })]);
        Step(3);
        var views = World.Scenes.All<BattleRoleView>();
        Assert.Equal(5, views.Count);
        foreach (var view in views)
            view.ShowDamage(1286, false, "F6ED19");
        // Looks nine times, a tenth of a second apart, because a number that starts clear of the
        // bars could still cross one on its way up.
        for (var i = 0; i < 9; i++)
        {
            Step(0.1f);
            // Only the height is brought up to date; sideways the text is taken to stay where its
            // room was set.
            Assert.All(World.Scenes.All<FloatingText>(), text => Assert.DoesNotContain(views, view => view.m_RoleStatBar!.Seen.Touches(
                text.Room with { y = text.Transform.Position.y - text.Room.height / 2 })));
        }
    }

    /// <summary>Not even where the crowd is thickest.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-10)]
    [InlineData(8)]
    public void No_number_rises_behind_the_clock_or_the_souls(float x)
    {
        Begin();
        Tell([.. Enumerable.Range(1, 4).Select(id => new RoleInfo { Id = id, Tid = id % 2, Key = "shi_pan", PosX = x + id * 0.7f, PosY = 3, RotW = 1, Hp = 9, MaxHp = 9 })]);
        Step(3);
        // Eight numbers for each of the four roles in one frame, to push the texts as far out as
        // they will go.
        for (var i = 0; i < 32; i++)
            World.Scenes.All<BattleRoleView>()[i % 4].ShowDamage(1286, false, "F6ED19");
        Step(0.85f);
        // Tests text.Way and not only the place at this moment, against the clock, both soul
        // counters and the left name.
        foreach (var part in (Engine.Component[])[Hud.m_TimeText, Hud.m_LeftSoulText, Hud.m_LeftNameText, Hud.m_RightSoulText])
            Assert.All(World.Scenes.All<FloatingText>(), text => Assert.False(((RectTransform)part.Transform).WorldRect.Touches(text.Way)));
    }

    [Fact]
    public void What_the_battle_tells_is_seen_on_bars_and_in_the_hand_and_goes_with_it()
    {
        Begin();
        var bar = screen.RoleViewDic[Hero].m_RoleStatBar!.m_HpBar.HpBar;
        Assert.Equal(0.9f, bar.Amount);
        // Its time passes in the battle, which may lengthen it.
        screen.DoPlayBuffEffect(Hero, "晕眩", 0.1f);
        // The sign was given 0.1 and the hand takes 0.5 to deal, yet the sign must still be there
        // below: only DoDestroyBuffEffect removes it.
        Deal(7);
        Assert.Equal([7], Hand());
        Assert.Single(World.Scenes.All<BuffSign>());

        // MaxHp is left out here and so is 0. The bar must go on using the 1000 it knows: 400/1000
        // = 0.4.
        screen.Sync(null, null, [new() { Id = Hero, Key = hero.Key, PosX = -3, RotW = 1, Hp = 400 }], null);
        screen.DoDestroyBuffEffect(Hero, "晕眩");
        Deal();
        Assert.Equal(0.4f, bar.Amount);
        Assert.Empty(Hand());
        Assert.Empty(World.Scenes.All<BuffSign>());
        Assert.Empty(Errors);

        // Hides the class's own Deal. It needs no card data, since Tell has already described card
        // 7, and it sends a new team record instead of changing the shared one.
        void Deal(params int[] cards)
        {
            screen.Sync(null, [new() { Roles = [Hero], SelCardId = -1, HandPile = cards }], null, null);
            Step(0.5f);
        }

        IEnumerable<int> Hand() => World.Scenes.All<CardItem>().Where(card => card != Hud.m_CardController.m_NextCardItem).Select(card => card.CardInfo.Id);
    }

    [Fact]
    public void Who_points_at_another_card_means_that_one()
    {
        Begin();
        var cards = Deal(7, 8);
        Tap(cards[0]);
        // The battle's answer to TryPlayCard: it asks for a point for card 7. Until this question
        // is closed, the first card counts as being played.
        screen.DoShowPointIndicator(0, Hero, "7#11#5");
        Step(0.5f);
        Tap(cards[1]);
        // The second tap only calls off the first card. The new one is tried after
        // DoHideIndicator, when the battle has let go of the old question.
        Assert.Equal("TryPlayCard CancelPlayCard", string.Join(' ', room.Sent));
        screen.DoHideIndicator(0);
        Assert.Equal("TryPlayCard CancelPlayCard TryPlayCard", string.Join(' ', room.Sent));
        Assert.Equal((false, true), (cards[0].m_CardHandComponent.IsSelecting, cards[1].m_CardHandComponent.IsSelecting));
    }

    [Fact]
    public void A_cast_reaches_no_farther_than_its_range()
    {
        Begin();
        // The text holds the card's id, the kind of cast and the range, here 3.
        screen.DoShowPointIndicator(0, Hero, $"7#{(int)SkillCastType.ON_POINT}#3");
        // The hero stands at x = -3, so this point is 7 away and the indicator has to stop at 3.
        // The point at x = -2 below is only 1 away and is taken as it is.
        World.MoveTo(At(4, 0));
        Step(0.05f);
        Assert.Equal(3, Vector3.Distance(screen.RoleViewDic[Hero].Transform.Position, Hud.m_Indicator.Transform.Position), 0.01f);
        World.MoveTo(At(-2, 0));
        Step(0.05f);
        Assert.Equal(-2, Hud.m_Indicator.Transform.Position.x, 0.1f);
    }

    [Fact]
    public void The_last_blow_is_seen_to_its_end_before_the_result()
    {
        Begin();
        screen.DoRoleShowDeath(Enemy, 3, 0, canRevive: false);
        screen.DoBattleOver(0, new());
        // After one second the winner cheers and the loser is still falling, both to be seen, and
        // the result has to wait. Half a second later it must be there.
        Step(1);
        var (winner, loser) = (screen.RoleViewDic[Hero], screen.RoleViewDic[Enemy]);
        Assert.Equal(("victory", "death", false), (winner.m_Animator.State, loser.m_Animator.State, Hud.m_OverPanel.Owner.Active));
        Assert.True(winner.m_RoleModel.Active && loser.m_RoleModel.Active);
        Step(0.5f);
        Assert.True(Hud.m_OverPanel.Owner.Active);
    }

    /// <summary>It begins to fly apart with its first frame.</summary>
    [Fact]
    public void An_effect_begins_where_the_blow_lands()
    {
        // The effect has to be in a loaded bundle before it is asked for. DoPlayEffect names it
        // without the leading Assets/BuildSource.
        var template = SceneObject.Detached("effect");
        template.Add<Witness>();
        var bundle = new Bundle("test");
        bundle.Add("Assets/BuildSource/BattleEffects/test.prefab", template);
        World.Assets.Add(bundle);
        Begin();
        screen.DoPlayEffect("eft:BattleEffects/test.prefab;dur:1;pos:(5, 1, -2);rot:(0, 90, 0)");
        // No step in between: the place has to be set before the effect is enabled, or the witness
        // would have noted another one.
        Assert.Equal(new(5, 1, -2), Witness.Place);
    }

    private sealed class Witness : Component
    {
        /// <summary>
        /// Static, so that the test can read it without searching for the copy that was made from
        /// the template.
        /// </summary>
        public static Vector3 Place { get; private set; }

        protected override void OnEnabled() => Place = Transform.Position;
    }

    /// <summary>A room fights on. If the screen stood still meanwhile, all that it heard would pile up.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void While_nobody_looks_time_stands_still_where_the_battle_does(bool isRoom, float scale)
    {
        // The constructor has connected a room, so only the other case needs a change of server.
        if (!isRoom)
            screen.SetFakeServer();
        World.App.SetFocus(false);
        Assert.Equal(scale, World.Time.Scale);
        World.App.SetFocus(true);
        Assert.Equal(1, World.Time.Scale);
    }

    [Fact]
    public void Time_stands_still_while_somebody_does_great_things_and_never_for_good()
    {
        Begin();
        // This stops time altogether. Losing and regaining focus, which sets the scale as well,
        // must not start it again too early.
        screen.DoBulletTime(Hero, [Enemy], 1);
        World.App.SetFocus(false);
        World.App.SetFocus(true);
        Assert.Equal(0, World.Time.Scale);
        screen.DoBattleOver(0, new());
        Assert.Equal(1, World.Time.Scale);

        // The second way out: the screen goes away in the middle of the stop. It then has to leave
        // time running for whatever comes next, and to quit the room.
        screen.DoBulletTime(Hero, [], 1);
        screen.Owner.Destroy();
        World.Step();
        Assert.Equal((1, true), (World.Time.Scale, room.HasQuit));
    }

    [Fact]
    public void Who_touches_a_card_while_the_game_plays_for_him_plays_himself_again()
    {
        Begin();
        var card = Deal(7)[0];
        // The inner assignment happens first, so the team's record already says that the game
        // plays when the switch reports its change.
        Hud.m_AutoBattleToggle.IsOn = own.IsAI = true;
        Tap(card);
        // The first AutoBattle comes from the line that sets the switch, the second from the tap,
        // which takes control back before it tries the card.
        Assert.Equal(["AutoBattle", "AutoBattle", "TryPlayCard"], room.Sent);
        Assert.False(Hud.m_AutoBattleToggle.IsOn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_next_battle_plays_by_itself_if_this_one_did(bool isOn)
    {
        Begin();
        Hud.m_AutoBattleToggle.IsOn = true;
        // The last position of the switch is the one that has to be remembered, not that it was on
        // at some time.
        Hud.m_AutoBattleToggle.IsOn = isOn;
        // Forgets the first battle's calls, so that the count below belongs to the second alone:
        // one AutoBattle if it was on, none otherwise.
        room.Sent.Clear();
        // The game has made its switch anew.
        Hud.ShowAutoBattle(false);
        Begin();
        Assert.Equal((isOn, isOn ? 1 : 0), (Hud.m_AutoBattleToggle.IsOn, room.Sent.Count));
        // What the player does then is what counts.
        World.Tap(Hud.m_AutoBattleToggle);
        // Leaves time for the remembered choice to be applied once more, which would undo the
        // player's tap.
        Step(1.5f);
        Assert.Equal(!isOn, Hud.m_AutoBattleToggle.IsOn);
    }

    [Fact]
    public void A_card_stays_chosen_however_fast_the_battle_asks_where_it_goes()
    {
        Begin();
        var card = Deal(7)[0];
        // Answers from within the call, so the question for a point arrives while the tap on the
        // card is still being dealt with. The same tap must not then count as putting the card
        // back.
        room.Answer = call =>
        {
            if (call == "TryPlayCard")
                screen.DoShowPointIndicator(0, Hero, "7#11#5");
        };
        Tap(card);
        Step(0.5f);
        Assert.True(card.m_CardHandComponent.IsSelecting);
        Assert.DoesNotContain("CancelPlayCard", room.Sent);
        // A separate tap on the ground is what settles the target.
        World.Tap(At(1, 0));
        Assert.Contains("ConfirmCardTargetPos", room.Sent);
    }

    /// <summary>Its upper part lies before the field.</summary>
    [Fact]
    public void A_lifted_card_goes_back_when_it_is_tapped_anywhere()
    {
        Begin();
        var card = Deal(7)[0];
        Tap(card);
        screen.DoShowPointIndicator(0, Hero, "7#11#5");
        Step(0.5f);
        // A spot just inside the corner of the lifted card, where the field lies behind it. It has
        // to count as a tap on the card; as a point on the field it would confirm the target.
        World.Tap((Vector2)Hud.m_CardUICamera.ToScreen(card.m_CardBg.Bounds.Max - new Vector3(0.3f, 0.1f, 0)));
        // Previews are sent while the pointer moves and their number doesn't matter here, so they
        // are left out.
        Assert.Equal(["TryPlayCard", "CancelPlayCard"], room.Sent.Where(static call => call != "PreviewCardTargetPoint"));
    }

    /// <summary>
    /// The reasons have an order. On the bench comes up although there is rage enough, 3 rage fall
    /// short of the cost of 4, and the last text is left for a card that passes both and still
    /// can't be used.
    /// </summary>
    [Theory]
    [InlineData(BattleRoleState.OnBench, 10, "石磐不在场上")]
    [InlineData(BattleRoleState.IsFighting, 3, "怒气不足")]
    [InlineData(BattleRoleState.IsFighting, 10, "石磐现在动不了手")]
    public void A_card_that_cannot_be_played_says_why(BattleRoleState state, int rage, string why)
    {
        Begin();
        hero.State = state;
        // CanUse is left out and so is false, which bars the card in all three cases.
        screen.DoBattleFullSyncCardInfo([new() { Id = 7, Rid = Hero, Key = "shi_pan", AssetKey = "shi_pan_aoyi", Type = BattleCardType.RoleAoyiCard, Cost = 4 }]);
        screen.Sync(null, [new() { Roles = [Hero], SelCardId = -1, HandPile = [7], Nuqi = rage }], [hero], null);
        Step(3);
        screen.Sync(field, null, null, null);
        Step(0.1f);
        var card = World.Scenes.All<CardItem>().Single(card => card != Hud.m_CardController.m_NextCardItem);
        var place = (Vector2)Hud.m_CardUICamera.ToScreen(card.Transform.Position);
        // Not to who lets go of something else there.
        World.Press(place + new Vector2(0, 300));
        World.Release(place);
        Assert.Empty(World.Scenes.All<PopInfo>());
        World.Tap(place);
        Assert.Equal(why, World.Scenes.All<PopInfo>().Single().m_Content.Text);
        Assert.Empty(room.Sent);
    }

    [Theory]
    [InlineData("7#0#2", "场上没有队友")]
    [InlineData("7#1", "场上没有队友")]
    [InlineData("7#0#3", "没有可选的敌人")]
    public void A_card_that_finds_nobody_on_the_field_comes_back_and_says_why(string asked, string why)
    {
        Begin();
        (hero.State, enemy.State) = (BattleRoleState.OnBench, BattleRoleState.OnBench);
        // The expected text tells which question the case belongs to, for an enemy or for a
        // friend.
        if (why.Contains("敌人", StringComparison.Ordinal))
            screen.DoShowEnemyIndicator(0, Hero, asked);
        else
            screen.DoShowFriendIndicator(0, Hero, asked);
        // With both roles on the bench there is nobody to choose, so a tap where the hero was told
        // to stand has to say so and give the card back.
        World.Tap(At(-3, 0));
        Assert.Equal((why, "CancelPlayCard"), (World.Scenes.All<PopInfo>().Single().m_Content.Text, Assert.Single(room.Sent)));
    }

    [Fact]
    public void A_card_goes_where_the_player_points_and_not_behind_what_he_presses()
    {
        Begin();
        screen.DoShowPointIndicator(0, Hero, "7#11#5");
        // The switch lies in front of the field. The tap must not be taken for a target; it first
        // calls off the open card and then hands over to the game.
        World.Tap(Hud.m_AutoBattleToggle);
        // Whoever plays from now on has a choice of his own.
        Assert.Equal(["CancelPlayCard", "AutoBattle"], room.Sent);
        World.Tap(Hud.m_AutoBattleToggle);
        screen.DoShowPointIndicator(0, Hero, "7#11#5");
        World.Tap(At(1, 0));
        Assert.Equal(["CancelPlayCard", "AutoBattle", "AutoBattle", "ConfirmCardTargetPos"], room.Sent.Where(static call => call != "PreviewCardTargetPoint"));
    }

    [Fact]
    public void An_answer_to_a_question_plays_no_card()
    {
        Begin();
        screen.DoShowPointIndicator(0, Hero, "7#11#5");
        UITools.ShowMessageBox("？", static () => { }, null);
        Step(0.5f);
        // The button lies over the field while a point is still asked for, so the tap must stop at
        // the box.
        World.Tap(World.Scenes.All<MessageBox>().Single().m_ConfirmButton);
        Step(0.5f);
        Assert.DoesNotContain("ConfirmCardTargetPos", room.Sent);
    }

    [Fact]
    public void An_arrow_follows_whoever_must_leave_as_long_as_the_field_is_pointed_at()
    {
        Begin();
        screen.DoShowPointIndicator(0, Enemy, "7#11#5");
        World.MoveTo(At(1, 0));
        screen.DoShowPreviewArrow(Hero, "(-9, 0, 0)");
        Step(0.05f);
        // The screen has an arrow of its own for aiming; the other one is the preview.
        var arrow = World.Scenes.All<ArrowRenderer>().Single(arrow => arrow != Hud.m_ArrowRenderer);
        // Here the pointer is off the field, and the arrow has to hide until it comes back.
        World.MoveTo(new Vector2(World.Screen.Width / 2f, World.Screen.Height - 1));
        Step(0.05f);
        Assert.False(arrow.Owner.Active);
        // Changes the shared record without a sync: the arrow's start has to follow the hero to -1
        // while its end stays at -9.
        hero.PosX = -1;
        World.MoveTo(At(1, 0));
        Step(0.5f);
        Assert.Equal((true, -1, -9), (arrow.Owner.Active, MathF.Round(arrow.Start.x), MathF.Round(arrow.End.x)));
        screen.DoHideIndicator(0);
        Assert.False(arrow.Owner.Active);
    }

    [Fact]
    public void Who_isnt_there_can_be_asked_for_without_harm()
    {
        Begin();
        // No role has the id 99. The question must still be open to an answer, and a tap calls the
        // card off without an error.
        screen.DoShowFriendIndicator(0, 99, "7#-1#0");
        // Shown as minutes and seconds: 65 is 1*60+5, so 01:05.
        field.Time = 65;
        World.Tap(At(-3, 0));
        Assert.Equal(("01:05", "CancelPlayCard"), (Hud.m_TimeText.Text, Assert.Single(room.Sent)));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Everybody_who_is_meant_is_marked_until_the_battle_has_its_answer()
    {
        Begin();
        Hud.CacheRoleIndicators(Enemy, "lang");
        // The mark is made ahead of time and stays inactive until it is needed, so the search has
        // to include inactive ones.
        var mark = World.Scenes.All<BattlePointIndicator>(includeInactive: true).Single(mark => mark.Name.StartsWith("[lang]", StringComparison.Ordinal));
        screen.DoShowEnemyIndicator(0, Hero, "7#1");
        Step(0.1f);
        Assert.True(mark.IsActive);
        Assert.Equal(screen.RoleViewDic[Enemy].Transform.Position, mark.Transform.Position);
        // Nobody stands at this point. Since the marked are already settled, a tap on the open
        // field is enough to confirm them.
        World.Tap(At(0, 0));
        Assert.Equal("ConfirmCardTargetRole", Assert.Single(room.Sent));
        // The mark goes when the battle closes the question, which is its answer to the
        // confirmation.
        screen.DoHideIndicator(0);
        Assert.False(mark.IsActive);
        Assert.Empty(Errors);
    }
}
