namespace QinglanValley;

// The red dots.
public sealed partial class MainPanel
{
    /// <summary>What the lobby has seen the player have isn't news.</summary>
    private static readonly HashSet<string> _equipCache = [], _synchroOrbCache = [];

    private async Task DotChecker()
    {
        var login = Api;
        try
        {
            await MarkAll(login);
        }
        catch (Exception) when (GameHostApiCtrl.Current != login)
        {
            // Who has left needs no dots.
        }
    }

    private async Task MarkAll(GameHostApi host)
    {
        Mark(m_RoleButton, Data.HasCardCanLevelUp());
        Mark(m_InfiniteTowerButton, Data.InfiniteIdleMoney > 0);
        ShowCollection();
        await RefreshPvpText(host);
        if (GameHostApiCtrl.Current != host)
            return;
        Mark(m_MailButton, await host.HasNewMail());
        Mark(m_CheckInButton, (await host.CanCheckIn()).CanCheckIn);
        var tasks = await host.GetAllDailyTask() ?? [];
        if (GameHostApiCtrl.Current != host)
            return;
        Mark(m_DailyTaskButton, tasks.Exists(task => task.IsCompleted(Data.DailyFlags) && !task.HasCollected(Data.DailyFlags)));
        MarkNewPieces();
        ShowDecks();
    }

    private async Task RefreshPvpText(GameHostApi host)
    {
        var arena = await host.GetOrCreateLeitaiInfo();
        if (arena is null)
        {
            EngineConsole.Error("GetLeitaiRank接口异常");
            return;
        }
        var ranked = await host.GetOrCreateRankUser();
        if (ranked is null)
        {
            EngineConsole.Error("论剑接口异常！");
            return;
        }
        var place = await host.GetRankRanking();
        if (!this.IsGone())
            m_PvpText.Text = $"擂台排名：{arena.Rank + 1}\n论剑：{ranked.Score}分（排名:{place})";
    }

    private static void RememberPieces()
    {
        _equipCache.Clear();
        _synchroOrbCache.Clear();
        _equipCache.UnionWith(Data.Equipments.Concat(Data.Heroes.SelectMany(hero => new[] { hero.Weapon, hero.Armor, hero.Accessory }))
            .Select(piece => piece?.UUID).OfType<string>());
        _synchroOrbCache.UnionWith(Data.SynchroOrbs.Select(orb => orb.UUID).OfType<string>());
    }

    private void MarkNewPieces()
    {
        var pieces = UnseenPieces.Equipment();
        pieces.Update(Data.Equipments.Select(piece => piece.UUID), _equipCache.Add);
        World.Preferences.Set("ShowEquipDot", pieces.Count > 0 ? 1 : 0);
        Mark(m_EquipButton, pieces.Count > 0);
        var orbs = UnseenPieces.SynchroOrbs();
        orbs.Update(Data.SynchroOrbs.Select(orb => orb.UUID), _synchroOrbCache.Add);
        Mark(m_SynchroOrbButton, orbs.Count > 0);
    }

    private static void Mark(Button button, bool isNew) => button.Owner.GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isNew);
}
