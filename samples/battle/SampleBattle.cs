/*
 * Plays a staged battle in a loop of three seconds on the real battle screen. Show loads the
 * scenes and adds the component; OnWake then creates a view for each fighter, draws the aim and
 * deals the cards, and OnStart fills the head of the screen. From then on OnUpdate moves one clock
 * forward and sets off each blow, sound and number as the clock passes its moment. The views are
 * kept by the fighter's key, which the script in OnUpdate uses to find them. End shows the result
 * and switches the component off.
 */
using K7.BattleGUI.BattleIndicator;

namespace BattleSample;

/// <summary>
/// A battle without rules: the real scenes, filled with values that never change, and fighters who repeat their blows. It
/// shows how the battle screen looks, and what a battle does to fill it.
/// </summary>
public sealed class SampleBattle : Component
{
    /// <summary>
    /// Seconds in a round. Moments have to lie above 0 and below this to come up in each round.
    /// </summary>
    private const float Round = 3;
    private const int FullLife = 4000;

    /// <summary>
    /// The key is also the name of the model's prefab, and it must be unique because it becomes a
    /// key of views. OnUpdate and Aim look up several of these by name, so renaming one means
    /// changing it there too.
    /// </summary>
    private static readonly SampleFighter[] fighters =
    [
        new("shi_pan", "石磐", 15, -0.4f, 0.4f) { Life = 0.72f, Shield = 0.3f, Buffs = [("shouting", "#F0B04A"), ("checked-shield", "#9CD0FF")] },
        new("mo_zhezhi", "莫折枝", 15, 1.7f, -3.4f) { Life = 0.55f, Does = "mo_zhezhi/atk1", At = 0.5f },
        new("qi_ye", "祁野", 14, -4.6f, -2.2f) { Life = 0.9f, Does = "qi_ye/atk1", At = 0.7f, Buffs = [("hawk-emblem", "#9FE08A")] },
        new("wen_sheng", "闻笙", 12, -5.6f, 1.6f) { Does = "wen_sheng/auto", At = 0.25f },
        new("shanfei_dao", "刀匪", 13, 4.0f, -3.4f) { IsEnemy = true, Life = 0.32f, Does = "hit", At = 0.8f, Buffs = [("bleeding-wound", "#FF8A72"), ("poison", "#C69BFF")] },
        new("dun_ding", "盾丁", 13, 3.4f, 0.5f) { IsEnemy = true, Life = 0.8f, Shield = 0.22f },
        new("shanfei_gong", "弓匪", 13, 6.6f, 2.2f) { IsEnemy = true, Life = 0.66f, Does = "shanfei_gong/atk1", At = 0.6f },
        new("duan_bei", "断碑客", 18, 7.9f, -2) { IsEnemy = true, IsBoss = true, Life = 0.87f, Buffs = [("rune-stone", "#FFCF7A")] },
    ];

    /// <summary>
    /// Points on the ground, two apart. With the four covered ones they make a full grid of 4 by 4,
    /// with x from 3 to 9 and z from -3 to 3.
    /// </summary>
    private static readonly (int X, int Z)[] offered = [(3, -3), (5, -3), (3, -1), (5, -1), (3, 1), (5, 1), (7, 1), (9, 1), (3, 3), (5, 3), (7, 3), (9, 3)];
    private static readonly (int X, int Z)[] covered = [(7, -1), (7, -3), (9, -3), (9, -1)];

    /// <summary>
    /// The place in the array is the slot that Deal passes to K7DrawCard, so reordering the cards
    /// changes what lies in slot 2, the number that OnUpdate selects.
    /// </summary>
    private static readonly SampleCard[] hand =
    [
        new("huichun", "回春帖(3级)", "指定队友", 2), new("fenghuo", "烽火令(3级)", "所有敌人", 4),
        new("qi_ye", "星坠", "远攻", 5), new("polu", "破虏钉(3级)", "指定敌人", 2, Wait: 3),
    ];
    private static readonly SampleCard[] moves =
    [
        new("pei_jiujin", "裴九斤", "硬打", 2, SampleCardKind.Enter), new("shi_pan", "移岭步", "身法", 2, SampleCardKind.Move),
    ];
    private static readonly SampleCard following = new("qingxin", "清心散", "所有队友", 1);

    private readonly Dictionary<string, BattleRoleView> views = [];
    /// <summary>
    /// Seconds since the round began.
    /// </summary>
    private float time;

    /// <summary>Opens the scenes and lets the battle go on from there.</summary>
    public static SampleBattle Show(World world)
    {
        // Waits for each scene in turn, the second being added to the first. The component comes
        // last because its OnWake already works with BattleController.I.
        _ = world.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = world.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        return new SceneObject("sample battle").Add<SampleBattle>();
    }

    /// <summary>The battle is won: shows who did what.</summary>
    public void End()
    {
        var panel = BattleController.I!.m_OverPanel;
        panel.ShowResult(isWin: true, null);
        SampleResult.Fill(panel);
        Enabled = false;
    }

    protected override void OnWake()
    {
        // All views must exist before Aim runs, since it looks up three of them and a missing key
        // would throw.
        foreach (var fighter in fighters)
            views.Add(fighter.Key, Create(fighter));
        var music = Owner.Add<AudioSource>();
        (music.Clip, music.Loop, music.Volume) = (Load<AudioClip>("Audios/musics/freemusics/rockmusic1.mp3"), true, 0.4f);
        music.Play();
        // Before anybody listens to it.
        BattleController.I!.m_SpeedUpBattleToggle.IsOn = true;
        Aim(BattleController.I!);
        Deal(BattleController.I!.m_CardController);
    }

    // The screen clears its head when it starts.
    protected override void OnStart() => FillHud(BattleController.I!);

    protected override void OnUpdate()
    {
        // The clock before and after this frame; IsTime needs both to notice a moment that falls
        // between two frames.
        var before = time;
        time += Time.Delta;
        foreach (var fighter in fighters)
        {
            if (fighter.Does.Length > 0 && IsTime(fighter.At))
                Play(views[fighter.Key], fighter.Does);
        }
        // The same moment as the At of shanfei_dao, so his "hit" motion starts together with the
        // sound and the numbers. The blow of mo_zhezhi began 0.3 seconds earlier, at 0.5.
        if (IsTime(0.8f))
        {
            views["mo_zhezhi"].PlaySound(Load<AudioClip>("SoundEffect/blade.wav"));
            Burst("hit_blade", "shanfei_dao");
            views["shanfei_dao"].ShowDamage(1286, true, "F6ED19");
            views["shanfei_dao"].ShowStateText("流血", null, "");
            views["shi_pan"].ShowShield(320, null);
        }
        if (IsTime(0.68f))
            views["wen_sheng"].ShowHeal(420, null);
        if (IsTime(1.5f))
            BattleController.I!.m_CardController.m_CardUtil.K7SelectCard(2);
        // The arrow is heard 0.35 seconds after the skill of qi_ye begins at 0.7.
        if (IsTime(1.05f))
            views["qi_ye"].PlaySound(Load<AudioClip>("SoundEffect/arrow.wav"));
        // The first walk lasts until about 2.1, so it is over before the way back starts at 2.2.
        // Both are equally long, from x = -0.4 to 0.9 and back, so he doesn't drift from round to
        // round.
        if (IsTime(1.6f))
            Walk(views["shi_pan"], 1.3f);
        if (IsTime(2.2f))
            Walk(views["shi_pan"], -1.3f);
        // Comes after all checks, so moments late in the round still count. What exceeds the round
        // is dropped: 3.01 becomes 0, not 0.01.
        if (time > Round)
            time = 0;

        // True in a single frame of the round, however long frames are: going from 0.49 to 0.51
        // sets off 0.5, and a slow frame from 0.4 to 0.9 sets off both 0.5 and 0.8. A moment of 0
        // would not come up, as the clock is never below it.
        bool IsTime(float at) => before < at && time >= at;
    }

    private BattleRoleView Create(SampleFighter fighter)
    {
        var view = Load<BattleRoleView>("Battle/Prefabs/BattleRole.prefab").Instantiate();
        view.Name = fighter.Key;
        view.Transform.Position = new(fighter.X, 0, fighter.Z);
        // 90 looks along +x, as in Walk, so the two sides face each other.
        view.Transform.Euler = new(0, fighter.IsEnemy ? -90 : 90, 0);
        view.ShowModel(Load<SceneObject>($"RoleModels/{fighter.Key}.prefab"), Load<AnimationController>("Animations/humanoid.controller"));
        view.ShowStatusBar();
        view.SetTeamSide(!fighter.IsEnemy);

        var bar = view.m_RoleStatBar!;
        bar.SetName(fighter.Name);
        bar.SetLevel($"{fighter.Level}");
        // Shares become points, cut to whole numbers: for shi_pan 0.72 * 4000 = 2880 life and 0.3
        // * 4000 = 1200 shield.
        bar.SetHpVal((int)(fighter.Life * FullLife), (int)(fighter.Shield * FullLife), FullLife);
        if (fighter.IsBoss)
        {
            bar.m_Frame.Width = 176;
            bar.EnableSelectableMark(true);
            bar.HighlightSelectableMark(true, isEnemy: true);
        }
        // The sign serves as the badge's name and as the name of its picture, so each needs a file
        // in Signs; Load throws without one.
        foreach (var (sign, color) in fighter.Buffs)
            bar.ShowBadge(sign, Load<Sprite>($"UIResource/Signs/{sign}.png"), Color.Parse(color));
        return view;
    }

    private void FillHud(BattleController hud)
    {
        (hud.m_LeftNameText.Text, hud.m_TimeText.Text, hud.m_RightNameText.Text) = ("听雨客", "02:47", "断碑客");
        (hud.m_LeftSoulText.Text, hud.m_RightSoulText.Text, hud.m_NuqiText.Text) = ("1640/2000", "1180/1500", "7");
        hud.m_LeftSoulBarContainer.Alpha = hud.m_RightSoulBarContainer.Alpha = hud.m_TipsContainer.Alpha = 1;
        hud.m_Nuqi.Active = hud.m_AutoBattleToggle.Owner.Active = hud.m_SpeedUpBattleToggle.Owner.Active = true;
        hud.m_LeftHead.Sprite = Load<Sprite>("CardCover/mo_zhezhi/mo_zhezhi_头像.png");
        hud.m_RightHead.Sprite = Load<Sprite>("CardCover/duan_bei/duan_bei_头像.png");
        // Amount is a share while the text shows points, so the two must be changed together: 1640
        // / 2000 = 0.82. Without the f this would be a division of integers and give 0.
        hud.m_LeftSoulBar.Amount = 1640 / 2000f;
        hud.m_RightSoulBar.Amount = 1180 / 1500f;
        hud.m_NuqiBar.Value = 7;
    }

    /// <summary>A shot from the archer at the other side's leader.</summary>
    private void Aim(BattleController hud)
    {
        foreach (var (x, z) in offered)
            hud.m_PointIndicatorPrefab.Instantiate(new(x, 0, z), Quaternion.Identity, hud.m_IndicatorCanvas).SetState(IndicatorState.Normal);
        foreach (var (x, z) in covered)
            hud.m_CoverIndicatorPrefab.Instantiate(new(x, 0, z), Quaternion.Identity, hud.m_IndicatorCanvas);

        // The arrow runs from qi_ye to x = 7.0, which is 0.9 short of the target at 7.9 and so
        // just inside the circle of 0.95 around it.
        var target = views["duan_bei"].Transform.Position;
        hud.m_Indicator.Transform.Position = target;
        hud.m_Indicator.ShowRadius(0.95f, isEnemy: true);
        hud.m_Indicator.ShowRange(2.5f, isEnemy: true);
        hud.m_Indicator.Show();
        (hud.m_ArrowRenderer.Start, hud.m_ArrowRenderer.End) = (views["qi_ye"].Transform.Position, target - new Vector3(0.9f, 0, 0));
        hud.m_ArrowRenderer.Owner.Active = true;

        var healer = views["wen_sheng"].m_Indicator;
        healer.ShowRadius(0, isEnemy: false);
        healer.ShowRange(1.5f, isEnemy: false);
        healer.Show();
    }

    /// <summary>An effect at somebody, turned as he is.</summary>
    private void Burst(string effect, string fighter)
    {
        // The effect starts one unit above the fighter's position and gets his transform as its
        // last argument.
        var at = views[fighter].Transform;
        var copy = Load<SceneObject>($"BattleEffects/{effect}.prefab").Instantiate(at.Position + Vector3.Up, at.Rotation, at);
        // Not awaited, so the caller's frame goes on at once. Remove holds on to its own copy, so
        // bursts that overlap each clear away just their own.
        Remove().Forget();

        async Task Remove()
        {
            await Frame.Wait(2);
            copy.Destroy();
        }
    }

    /// <summary>
    /// Draws a card for each entry and writes its texts over the item that comes back. Hand and
    /// moves are counted separately, each from slot 0.
    /// </summary>
    private void Deal(CardController cards)
    {
        var utils = cards.m_CardUtil;
        for (var i = 0; i < hand.Length; i++)
            Write(hand[i], utils.K7DrawCard(i, hand[i].Key).Get<CardItem>()!);
        for (var i = 0; i < moves.Length; i++)
            Write(moves[i], utils.K7DrawDartCard(i, moves[i].Key).Get<CardItem>()!);
        cards.m_NextCardItem.Owner.Active = true;
        Write(following, cards.m_NextCardItem);
        // The drawn cards pass their key to the draw call; this item is already there and gets no
        // key, so its cover is set by hand.
        cards.m_NextCardItem.m_CardHandComponent.Cover.Sprite = Load<Sprite>($"CardCover/{following.Key}.png");
    }

    private static void Write(SampleCard card, CardItem item)
    {
        (item.m_NameText.Text, item.m_TagText.Text) = (card.Name, card.Tag);
        // Both texts get the number, but the next two lines show only one of them: uses left for a
        // Move, the cost for a Skill or an Enter.
        item.m_CostText.Text = item.m_MoveCountText.Text = $"{card.Number}";
        item.m_CostModule.Active = card.Kind != SampleCardKind.Move;
        item.m_MoveModule.Active = card.Kind == SampleCardKind.Move;
        item.m_CDText.Text = $"{card.Wait}";
        // A wait of 0 hides the text, so among these cards only polu shows one, with 3.
        item.m_CDText.Owner.Active = card.Wait > 0;
        item.m_CardBg.Sprite = card.Kind switch
        {
            SampleCardKind.Enter => item.m_CardBgSprite_Sub,
            SampleCardKind.Move => item.m_CardBgSprite_Dart,
            _ => item.m_CardBgSprite_Normal,
        };
        // Faces are in the upper part of portraits.
        if (FigureBook.Default!.Names.Contains(card.Key))
            item.m_CardHandComponent.Cover.Focus = new(0.5f, 0.78f);
    }

    /// <summary>
    /// Moves a fighter along x by the signed distance and faces him that way. He ends up looking
    /// along +x, as Create turns those who are not enemies, so it suits that side only.
    /// </summary>
    private static void Walk(BattleRoleView view, float way)
    {
        const float Seconds = 0.5f;
        view.Transform.Euler = new(0, way > 0 ? 90 : -90, 0);
        // The speed that matches the motion to the ground covered: 1.3 / 0.5 = 2.6 units a second.
        view.MoveAnim(MathF.Abs(way) / Seconds);
        view.Transform.MoveTo(view.Transform.Position + new Vector3(way, 0, 0), Seconds).Then(() =>
        {
            view.MoveAnim(0);
            view.Transform.Euler = new(0, 90, 0);
        });
    }

    /// <summary>A skill, or a motion of the figure.</summary>
    private void Play(BattleRoleView view, string name)
    {
        // A slash marks a skill: "qi_ye/atk1" plays Skills/qi_ye/atk1.playable. Names without one,
        // such as "hit", are clips of the figure itself.
        if (name.Contains('/'))
        {
            TimelineTools.Play(view.m_TimelordMixer, Load<Timeline>($"Skills/{name}.playable"), 0.1f, 0.3f);
            return;
        }
        // A view without a figure or without this clip just does nothing, whereas a missing
        // timeline above throws.
        if (view.GetBelow<Figure>()?.Drawing?.Clip(name) is not { } clip)
            return;
        // Reuses the mixer from earlier rounds. When the clip ends, the figure blends back to its
        // default motion.
        var mixer = view.m_Animator.Owner.GetOrAdd<HybridMixer>();
        mixer.Play(clip, 0.1f).Ended = () => mixer.PlayDefault(0.1f);
    }

    /// <summary>
    /// Keys are relative to Assets/BuildSource. A missing asset throws here with its key instead of
    /// passing null on to the caller.
    /// </summary>
    private T Load<T>(string key) where T : class =>
        World.Assets.Get<T>($"Assets/BuildSource/{key}") ?? throw new FileNotFoundException($"There is no {key}");
}

/// <summary>Somebody in the sample battle, and what he does over and over.</summary>
internal sealed record SampleFighter(string Key, string Name, int Level, float X, float Z)
{
    /// <summary>
    /// Decides the side, the facing and the team that Create sets.
    /// </summary>
    public bool IsEnemy { get; init; }
    public bool IsBoss { get; init; }

    /// <summary>Shares of his full life.</summary>
    public float Life { get; init; } = 1;
    /// <summary>
    /// Counted against full life, not against what is left of it.
    /// </summary>
    public float Shield { get; init; }

    /// <summary>The skill that he plays, or a motion; empty when he only stands there.</summary>
    public string Does { get; init; } = "";

    /// <summary>The second of each round in which he begins.</summary>
    public float At { get; init; }

    /// <summary>Signs and colours of what lasts on him.</summary>
    public (string Sign, string Color)[] Buffs { get; init; } = [];
}

/// <param name="Number">What it costs, or how often it can still be used.</param>
/// <param name="Wait">Seconds until it can be played.</param>
internal sealed record SampleCard(string Key, string Name, string Tag, int Number, SampleCardKind Kind = SampleCardKind.Skill, int Wait = 0);

/// <summary>
/// Decides the card's background and whether its number stands for a cost or for uses left.
/// </summary>
internal enum SampleCardKind { Skill, Enter, Move }
