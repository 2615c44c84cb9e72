using System.Globalization;
using System.Text.RegularExpressions;
using K7.Battle.FakeBattleServer;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using QinglanValley;
using Scripts.GUI;
using RV58.ServerAPI;

namespace K7.BattleGUI;

// What the head of the screen tells, and what the player switches there.
public sealed partial class BattleController
{
    private const string Auto = "AutoBattle", Fast = "SpeedUp", WhetherToGiveUp = "是否放弃战斗？";

    /// <summary>From the last blow to the result.</summary>
    private const float LastLook = 1.2f;

    private static readonly Vector3 shown = new(0, -2.3f, 0), hidden = new(0, -20, 0);
    private static readonly Color on = new(1, 0.92156863f, 0.015686275f);

    private (int Id, string? Key, string Leaves) tip = (-1, null, "");
    private int shownSeconds = -1, shownRage = -1;
    private bool hasPaused;
    private (int Soul, int Most) leftSoul, rightSoul;

    /// <summary>Tells whether the player may speed battles up.</summary>
    public static Func<bool> HasUnlockedSpeed { get; set; } = static () => false;

    public async void OnBattleStart()
    {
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
        ShowSpeedUpToggle();
        if (BattleView.I is not { IsWatching: false } screen)
            return;
        if (m_AutoBattleToggle.IsActive && World.Preferences.GetInt(Auto) == 1)
            m_AutoBattleToggle.IsOn = true;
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
        ResetIndicatorState();
        m_AutoBattleToggle.Owner.Active = m_SpeedUpBattleToggle.Owner.Active = m_GiveUpButton.Owner.Active = false;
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
        if (m_AutoBattleToggle is not { Owner.Active: true, IsOn: true })
            return false;
        m_AutoBattleToggle.IsOn = false;
        return true;
    }

    public void PauseBattle()
    {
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
        hasPaused = false;
    }

    /// <summary>Warns of a strong enemy.</summary>
    public async void SetBattleMode()
    {
        m_BossWarning.Active = true;
        _ = m_BossWarningFrame.FillTo(1, 1);
        _ = m_BossWarning.Transform.ScaleTo(0.8f, 1);
        await Frame.Wait(3);
        if (this.IsGone())
            return;
        _ = m_BossWarningFrame.FillTo(0, 0.2f);
        _ = m_BossWarning.Transform.ScaleTo(0f, 0.2f);
    }

    public static bool CanUnlockSpeedBattle() => KXRuntimeOptions.Has("CanUnlockSpeedBattle") || HasUnlockedSpeed();

    [GeneratedRegex(@"\d+(\.\d+)?%?")]
    private static partial Regex Number();

    private static BattleInstance? LocalBattle => BattleView.I is { IsFakeServer: true } ? FakeLogicV2.Instance.GetBattleTask()?.Battle : null;

    private void AutoBattle(bool isOn)
    {
        Tint(m_AutoBattleToggle, isOn);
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
            m_SpeedUpBattleToggle.IsOn = false;
            return;
        }
        Tint(m_SpeedUpBattleToggle, isOn);
        BattleView.I?.SetTimeScale(isOn ? 1.5f : 1, false);
        World.Preferences.Set(Fast, isOn ? 1 : 0);
    }

    private void GiveUpBattle()
    {
        if (BattleView.I is { IsWatching: true } screen)
        {
            screen.LeaveRecord();
            return;
        }
        StopAiming();
        UITools.ShowMessageBox(WhetherToGiveUp, static () => LocalBattle?.ForceBattleOver(false), null);
    }

    /// <summary>Code that sets a switch never acts as if the player had pressed it.</summary>
    private static void Show(Toggle toggle, bool isOn)
    {
        var heard = toggle.Changed;
        toggle.Changed = null;
        toggle.IsOn = isOn;
        toggle.Changed = heard;
        Tint(toggle, isOn);
    }

    private static void Tint(Toggle toggle, bool isOn)
    {
        if (toggle.Owner.Find("Text")?.Get<Label>() is { } text)
            text.Color = isOn ? on : Color.White;
    }

    private void ShowState()
    {
        if (BattleView.I is not { } screen)
            return;
        if (screen.FieldInfo is { } field && (int)field.Time != shownSeconds)
        {
            shownSeconds = (int)field.Time;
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
            ShowTip(screen, team);
        }
        ShowLeader(screen, screen.GetTeam(0), leftSoul.Most, m_LeftHead);
        ShowLeader(screen, screen.GetTeam(1), rightSoul.Most, m_RightHead);
        ShowSoul(screen.GetTeam(0), ref leftSoul, m_LeftSoulBarContainer, m_LeftSoulBar, m_LeftSoulText);
        ShowSoul(screen.GetTeam(1), ref rightSoul, m_RightSoulBarContainer, m_RightSoulBar, m_RightSoulText);
    }

    /// <summary>Whoever has the highest level lends a team his face, again when it has grown.</summary>
    private static void ShowLeader(BattleView screen, TeamInfo? team, int knownSoul, Image head)
    {
        if (team?.Roles is null || team.MaxSoul == knownSoul)
            return;
        RoleInfo? leader = null;
        foreach (var id in team.Roles)
            if (screen.RoleInfoDic.GetValueOrDefault(id) is { IsSummon: false } role && (leader is null || role.Level > leader.Level))
                leader = role;
        if (leader?.Key is { } key)
            head.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(key));
    }

    private static void ShowSoul(TeamInfo? team, ref (int, int) known, CanvasGroup bar, Image fill, Label text)
    {
        if (team is null || known == (team.Soul, team.MaxSoul))
            return;
        known = (team.Soul, team.MaxSoul);
        bar.Alpha = team.MaxSoul > 0 ? 1 : 0;
        if (team.MaxSoul <= 0)
            return;
        fill.Amount = team.Soul / (float)team.MaxSoul;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{team.Soul}/{team.MaxSoul}");
    }

    /// <summary>Tells what the chosen card is called and does, and whom it sends home. A hero's cards share his id.</summary>
    private void ShowTip(BattleView screen, TeamInfo team)
    {
        var leaves = "";
        foreach (var role in leaving.Keys)
            leaves = screen.RoleViewDic.GetValueOrDefault(role).Alive()?.RoleAsset?.Name ?? "";
        if (tip == (team.SelCardId, team.SelCardKey, leaves))
            return;
        tip = (team.SelCardId, team.SelCardKey, leaves);
        m_TipsContainer.Alpha = team.SelCardId == -1 ? 0 : 1;
        if (team.SelCardId == -1)
            return;
        if (screen.CardInfoDic.TryGetValue(team.SelCardId, out var card) && BattleAssetLoader.Get<CardAsset>(team.SelCardKey) is { } asset)
            Tell(asset.Name, BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(card.Level, asset.Desc));
        else if (BattleAssetLoader.Get<SkillAsset>(team.SelCardKey) is { } skill
            && screen.RoleInfoDic.GetValueOrDefault(card?.Rid ?? team.SelCardId) is { } role)
            Tell(skill.Name, BattleViewConvertor.ConvertRuntimeVarWithCalculate(role.Key!, "", role.Level, skill.Desc, stats: Strength(screen, role)));

        void Tell(string name, string text) =>
            m_TipsText.Text = $"<color=#FFD98A><size=22><b>{name}</b></size></color>\n{Number().Replace(text, "<color=#FFB45C>$0</color>")}"
                + (leaves.Length > 0 ? $"\n<color=#FF8A72>场上已满，{leaves}会下来歇着。</color>" : "");
    }

    /// <summary>What equipment and the player's level have made of a hero: as he fights here, or as he was sent to a battle elsewhere.</summary>
    private static Dictionary<string, double>? Strength(BattleView screen, RoleInfo role)
    {
        if (LocalBattle is not { } battle)
            return role.Tid == screen.PlayerTeamId ? screen.GetClientTeamInfo().Player?.Roles.Find(hero => hero.RoleKey == role.Key)?.ValueDict : null;
        lock (battle.GetTask().Gate)
        {
            return battle.RoleHelper.Find(role.Id)?.Attr is { } attr
                ? new() { ["maxhp"] = attr.MaxHp, ["dps"] = attr.DPS, ["atk_dmg_ratio"] = attr.AtkDamageRatio }
                : null;
        }
    }
}
