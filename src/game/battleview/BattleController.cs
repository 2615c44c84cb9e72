/*
 * Runs the screen around the field: OnStart binds both hands and the controls, and each frame
 * OnUpdate handles aiming and then copies what has changed in BattleView to the clock, the rage
 * bar, the tip and the two corners. A switch pressed by the player goes through AutoBattle or
 * SpeedUpBattle, which act on the battle and save the choice; RestoreSwitches applies it to a
 * later battle. Code that must not trigger this path sets a switch through Show. The battle is
 * reached through BattleView.I, which can be null, and methods that wait check afterwards that
 * this component still exists.
 */
using System.Globalization;
using K7.BattleGUI.BattleIndicator;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using QinglanValley;
using RV58.ServerAPI;

namespace K7.BattleGUI;

/// <summary>Everything around the field: clock, souls, rage, what the player switches and aims with.</summary>
public sealed partial class BattleController : Component
{
    /// <summary>
    /// The first two are keys of saved preferences, so changing them forgets what players chose.
    /// The third is also how ShowBattleResult recognises its own question among message boxes.
    /// </summary>
    private const string Auto = "AutoBattle", Fast = "SpeedUp", WhetherToGiveUp = "是否放弃战斗？";

    /// <summary>From the last blow to the result.</summary>
    private const float LastLook = 1.2f;

    /// <summary>
    /// The hand that isn't shown is moved out of sight rather than switched off, so it stays
    /// active.
    /// </summary>
    private static readonly Vector3 shown = new(0, -2.3f, 0), hidden = new(0, -20, 0);
    private static readonly Color on = new(1, 0.92156863f, 0.015686275f);

    /// <summary>
    /// Made in OnStart, which has to run before ShowState uses them.
    /// </summary>
    private TeamCorner left = null!, right = null!;
    private CardTip tip = null!;
    /// <summary>
    /// Starting at -1 makes the first value count as a change, even if it is 0.
    /// </summary>
    private int shownSeconds = -1, shownRage = -1;
    /// <summary>
    /// Remembers that the pause came from PauseBattle here, so that ResumeBattle doesn't wake a
    /// battle that something else has stopped.
    /// </summary>
    private bool hasPaused;

    /// <summary>
    /// Searched anew on each access, inactive objects included; null without a world.
    /// </summary>
    public static BattleController? I => World.CurrentOrNull?.Scenes.Only<BattleController>(includeInactive: true);

    /// <summary>Tells whether the player may speed battles up.</summary>
    public static Func<bool> HasUnlockedSpeed { get; set; } = static () => false;

    /// <summary>Draws the cards over the field.</summary>
    public Camera m_CardUICamera = null!;
    public CardController m_CardController = null!;

    /// <summary>The other side's cards lie below the screen.</summary>
    public CardController m_CardController_Enemy = null!;

    public Label m_TimeText = null!;
    public CanvasGroup m_LeftSoulBarContainer = null!;
    public Image m_LeftSoulBar = null!;
    public Label m_LeftSoulText = null!;
    public Image m_LeftHead = null!;
    public CanvasGroup m_RightSoulBarContainer = null!;
    public Image m_RightSoulBar = null!;
    public Label m_RightSoulText = null!;
    public Image m_RightHead = null!;
    public Label m_LeftNameText = null!;
    public Label m_RightNameText = null!;

    /// <summary>
    /// Hidden in OnWake, and shown by OnBattleStart only after its wait.
    /// </summary>
    public SceneObject m_Nuqi = null!;
    public Label m_NuqiText = null!;
    public EnergyBar m_NuqiBar = null!;

    public CanvasGroup m_TipsContainer = null!;
    public Label m_TipsText = null!;

    public Toggle m_AutoBattleToggle = null!;
    public Toggle m_SpeedUpBattleToggle = null!;
    public Button m_GiveUpButton = null!;

    public BattleOverPanel m_OverPanel = null!;
    public SceneObject m_BossWarning = null!;
    public Image m_BossWarningFrame = null!;

    /// <summary>Where the player aims.</summary>
    public CastDecal m_Indicator = null!;

    /// <summary>Holds the marks of cells, and the arrows.</summary>
    public Transform m_IndicatorCanvas = null!;
    public BattlePointIndicator m_PointIndicatorPrefab = null!;
    public SceneObject m_CoverIndicatorPrefab = null!;
    public ArrowRenderer m_ArrowRenderer = null!;

    /// <summary>A card is laid on its target.</summary>
    public AudioClip CardSound { get; set; } = null!;

    protected override void OnWake()
    {
        // Hides what only a running battle may show; the battle's own calls bring it back piece by
        // piece.
        m_Nuqi.Active = false;
        m_LeftNameText.Text = m_RightNameText.Text = m_TimeText.Text = "";
        m_AutoBattleToggle.Owner.Active = m_SpeedUpBattleToggle.Owner.Active = false;
        m_OverPanel.HideResult();
    }

    protected override void OnStart()
    {
        // Side 0 is the left hand and side 1 the right one, as in ShowState. The left one is on
        // screen until ShowHand says otherwise.
        m_CardController.BindTeam(0);
        m_CardController_Enemy.BindTeam(1);
        ShowHand(isLeft: true);
        left = new(m_LeftHead, m_LeftSoulBarContainer, m_LeftSoulBar, m_LeftSoulText);
        right = new(m_RightHead, m_RightSoulBarContainer, m_RightSoulBar, m_RightSoulText);
        tip = new(m_TipsContainer, m_TipsText);
        m_TipsContainer.Alpha = m_LeftSoulBarContainer.Alpha = m_RightSoulBarContainer.Alpha = 0;
        Camera.Main?.Stack.Add(m_CardUICamera);
        m_Indicator.Hide();
        m_Indicator.ShowRadius(0.5f, isEnemy: false);
        // Only from here on does a changed switch reach the battle and the preferences.
        m_AutoBattleToggle.Changed = AutoBattle;
        m_SpeedUpBattleToggle.Changed = SpeedUpBattle;
        m_GiveUpButton.Clicked = GiveUpBattle;
    }

    protected override void OnUpdate()
    {
        UpdateAim();
        ShowState();
    }

    public async void OnBattleStart()
    {
        // Done before the wait, so that the marks are there as soon as the battle may ask.
        // BattleView.I has to exist when this is called.
        InitIndicators();
        m_GiveUpButton.Owner.Active = BattleView.I!.IsFakeServer;
        m_GiveUpButton.Label!.Text = BattleView.I.IsWatching ? "离开" : "放弃";
        await Frame.Wait(1);
        if (!this.IsGone())
            m_Nuqi.Active = true;
    }

    /// <summary>The battle is set up: its switches are as the player left them in the one before, from the moment that he sees them.</summary>
    public void RestoreSwitches()
    {
        // Comes before the return, so that somebody who only watches has the switch hidden.
        ShowSpeedUpToggle();
        if (BattleView.I is not { IsWatching: false } screen)
            return;
        // Set directly and not through Show, so that AutoBattle hears it and tells the battle.
        // This needs the switch to be visible already: ShowAutoBattleToggle has to be called
        // before.
        if (m_AutoBattleToggle.IsActive && World.Preferences.GetInt(Auto) == 1)
            m_AutoBattleToggle.IsOn = true;
        // A saved 1 counts only while speed is unlocked. Show keeps SpeedUpBattle out of it, which
        // is why the time scale is set by hand.
        if (screen.IsFakeServer && World.Preferences.GetInt(Fast) == 1 && CanUnlockSpeedBattle())
        {
            Show(m_SpeedUpBattleToggle, true);
            screen.SetTimeScale(1.5f, false);
        }
    }

    public void ShowAutoBattleToggle() => m_AutoBattleToggle.Owner.Active = true;
    public void HideAutoBattleToggle() => m_AutoBattleToggle.Owner.Active = false;

    /// <summary>Only a battle on this machine can go faster, and none that is shown again: everything happens when it did.</summary>
    public void ShowSpeedUpToggle() => m_SpeedUpBattleToggle.Owner.Active = BattleView.I is { IsFakeServer: true, IsWatching: false };

    /// <summary>Rooms have one speed for both. The player's choice stays for other battles.</summary>
    public void HideSpeedUpToggle()
    {
        m_SpeedUpBattleToggle.Owner.Active = false;
        // Show doesn't call SpeedUpBattle, so the saved choice is left alone and the speed has to
        // be set back separately.
        Show(m_SpeedUpBattleToggle, false);
        BattleView.I?.SetTimeScale(1, false);
    }

    /// <summary>Brings the cards of one side onto the screen.</summary>
    public void ShowHand(bool isLeft)
    {
        m_CardController.Transform.Position = isLeft ? shown : hidden;
        m_CardController_Enemy.Transform.Position = isLeft ? hidden : shown;
    }

    /// <summary>How the switch looks; nobody is asked to change.</summary>
    public void ShowAutoBattle(bool isOn) => Show(m_AutoBattleToggle, isOn);

    /// <summary>First everybody sees the last one fall, and the winners rejoice.</summary>
    public async void ShowBattleResult(bool isWin, StatisticsInfo statisticsInfo, ClientTeamInfo? leftTeam, ClientTeamInfo? rightTeam, Action callback)
    {
        // Ends any open question first, so that no aiming marks lie over the result.
        ResetIndicatorState();
        m_AutoBattleToggle.Owner.Active = m_SpeedUpBattleToggle.Owner.Active = m_GiveUpButton.Owner.Active = false;
        // Giving up makes no sense once the battle is decided. Message boxes with another text
        // stay open.
        if (UIManager.Instance.GetWindow<MessageBox>() is { } question && question.m_Content.Text == WhetherToGiveUp)
            question.Close();
        foreach (var view in Views)
            view.EndFight(hasWon: view.RoleInfo?.Tid == BattleView.I?.WinTeamId);
        await Frame.Wait(LastLook);
        if (!this.IsGone())
            m_OverPanel.ShowResult(isWin, statisticsInfo, callback);
    }

    /// <summary>The player plays himself again.</summary>
    /// <returns>False when this battle leaves him no choice.</returns>
    public bool TakeHandBack()
    {
        // Also false when the switch is visible but already off. Otherwise turning it off calls
        // AutoBattle, which tells the battle and saves the choice.
        if (m_AutoBattleToggle is not { Owner.Active: true, IsOn: true })
            return false;
        m_AutoBattleToggle.IsOn = false;
        return true;
    }

    public void PauseBattle()
    {
        // A battle that is already paused is left alone and hasPaused stays false, so the matching
        // ResumeBattle does nothing.
        if (LocalBattle is not { IsPause: false } battle)
            return;
        battle.PauseBattle();
        hasPaused = true;
    }

    /// <summary>Unless a story holds the battle, too.</summary>
    public void ResumeBattle()
    {
        if (hasPaused)
            LocalBattle?.ResumeBattle();
        // Cleared even if the battle is gone by now, so that the mark doesn't carry over to the
        // next one.
        hasPaused = false;
    }

    /// <summary>Warns of a strong enemy.</summary>
    public async void SetBattleMode()
    {
        m_BossWarning.Active = true;
        // Neither movement is awaited, so the frame fills while the warning grows, and the wait
        // below covers both.
        _ = m_BossWarningFrame.FillTo(1, 1);
        _ = m_BossWarning.Transform.ScaleTo(0.8f, 1);
        await Frame.Wait(3);
        if (this.IsGone())
            return;
        _ = m_BossWarningFrame.FillTo(0, 0.2f);
        _ = m_BossWarning.Transform.ScaleTo(0f, 0.2f);
    }

    /// <summary>
    /// The runtime option is enough by itself. Without it HasUnlockedSpeed decides, which says no
    /// until somebody sets it.
    /// </summary>
    public static bool CanUnlockSpeedBattle() => KXRuntimeOptions.Has("CanUnlockSpeedBattle") || HasUnlockedSpeed();

    private static BattleInstance? LocalBattle => BattleView.I?.LocalBattle;

    private void AutoBattle(bool isOn)
    {
        Tint(m_AutoBattleToggle, isOn);
        // An open question is cancelled before the battle hears of the change, so that no card is
        // left half played.
        if (isOn)
            StopAiming();
        BattleView.I?.SendMessage(SPvpBattleServerAPI.BytesPacker.AutoBattle(BattleView.I.ControlTeamId, isOn ? "1" : "0"));
        World.Preferences.Set(Auto, isOn ? 1 : 0);
    }

    private void SpeedUpBattle(bool isOn)
    {
        if (isOn && !CanUnlockSpeedBattle())
        {
            UITools.DisplayPopInfo("未解锁加速战斗功能,请先通关第一章");
            // Setting the switch calls this method again with false, which tints it, sets the
            // speed to 1 and saves 0. Nothing is left to do after that but return.
            m_SpeedUpBattleToggle.IsOn = false;
            return;
        }
        Tint(m_SpeedUpBattleToggle, isOn);
        BattleView.I?.SetTimeScale(isOn ? 1.5f : 1, false);
        World.Preferences.Set(Fast, isOn ? 1 : 0);
    }

    private void GiveUpBattle()
    {
        // Who only watches has nothing to lose and leaves without being asked.
        if (BattleView.I is { IsWatching: true } screen)
        {
            screen.LeaveRecord();
            return;
        }
        StopAiming();
        // The battle is looked up when the player answers, not when he is asked; if it is gone by
        // then, nothing happens.
        UITools.ShowMessageBox(WhetherToGiveUp, static () => LocalBattle?.ForceBattleOver(false), null);
    }

    /// <summary>Code that sets a switch never acts as if the player had pressed it.</summary>
    private static void Show(Toggle toggle, bool isOn)
    {
        // The handler is taken off while the value changes and put back after. The tint, which the
        // handler would have set, is done here instead.
        var heard = toggle.Changed;
        toggle.Changed = null;
        toggle.IsOn = isOn;
        toggle.Changed = heard;
        Tint(toggle, isOn);
    }

    private static void Tint(Toggle toggle, bool isOn)
    {
        // A switch without a child named "Text" that has a label just keeps its colour.
        if (toggle.Owner.Find("Text")?.Get<Label>() is { } text)
            text.Color = isOn ? on : Color.White;
    }

    private void ShowState()
    {
        if (BattleView.I is not { } screen)
            return;
        // Compares whole seconds, so the text is built once a second and not each frame.
        if (screen.FieldInfo is { } field && (int)field.Time != shownSeconds)
        {
            shownSeconds = (int)field.Time;
            // 754.9 seconds show as 12:34. Hours are cut off, so 3725 seconds show as 02:05.
            m_TimeText.Text = string.Create(CultureInfo.InvariantCulture, $"{shownSeconds / 60 % 60:00}:{shownSeconds % 60:00}");
        }
        if (screen.GetControlTeam() is { } team)
        {
            if (team.Nuqi != shownRage)
            {
                shownRage = team.Nuqi;
                m_NuqiBar.Value = team.Nuqi;
                m_NuqiText.Text = team.Nuqi.ToString(CultureInfo.InvariantCulture);
            }
            // Called each frame, since the name of who would leave can change while the team stays
            // the same.
            tip.Show(screen, team, NameOfLeaving(screen));
        }
        left.Show(screen, screen.GetTeam(0));
        right.Show(screen, screen.GetTeam(1));
    }

    /// <summary>What the player has to choose.</summary>
    public enum CastIndicator
    {
        /// <summary>
        /// Comes first and is therefore the value that the field starts with: no question.
        /// </summary>
        Disable,
        SelectSelf,
        SelectFriend,
        SelectEnemy,
        SelectPoint,
        SelectMultiFriend,
        SelectMultiEnemy,
        /// <summary>
        /// Handled like SelectPoint, but on the cells that were offered last.
        /// </summary>
        SelectLine,
    }

    /// <summary>Whom a card reaches from its target.</summary>
    public enum CoverIndicator
    {
        /// <summary>
        /// Has to stay first, because SetCoverRangeIndicator uses default to mean it.
        /// </summary>
        Disable,
        Circle,
        ScreenFriend,
        ScreenEnemy,
        AllFriend,
        AllEnemy,
        Cross,
        Line,
    }
}

/// <summary>Counts by lighting one picture after the other.</summary>
public sealed class EnergyBar : Component
{
    /// <summary>
    /// In the order in which they light up.
    /// </summary>
    public List<Image> m_Points = null!;
    public Sprite m_On = null!;
    public Sprite m_Off = null!;

    [NotAuthored]
    public float Value
    {
        get;
        set
        {
            field = value;
            // Fractions are cut off: 2.7 lights two pictures. A value above their number lights
            // them all, and 0 or less lights none.
            for (var i = 0; i < m_Points.Count; i++)
                m_Points[i].Sprite = i < (int)value ? m_On : m_Off;
        }
    }
}
