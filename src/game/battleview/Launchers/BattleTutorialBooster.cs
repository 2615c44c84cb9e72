using K7.BattleSystem;

namespace K7.BattleGUI;

/// <summary>The battle of one row, which says who fights and where.</summary>
public sealed class BattleTutorialBooster : BattleLauncher
{
    public string m_BattleFieldKey = "测试战斗";

    public static string GetRandomBattleBGM()
    {
        var pieces = BattleAudioManager.Instance.GetBattleMusics();
        return pieces[Random.Shared.Next(pieces.Count)];
    }

    public override void StartBattle() => Begin().CatchAndLog();

    protected override void OnStart()
    {
        StartBattle();
        PlayMusic(GetRandomBattleBGM());
    }

    private async Task Begin()
    {
        var row = KXFrameWork.ConfigTable.ConfigTable.Get<RV58.Bean.BattleFieldDataBean>(m_BattleFieldKey)
            ?? throw new InvalidOperationException($"There is no battle {m_BattleFieldKey}");
        // Fields that nobody has painted yet look like the usual one.
        await LoadField(World.Assets.Keys.Contains($"Assets/Scenes/BattleScenes/{row.Scene}.scene") ? row.Scene! : Field);
        await LoadScreen();
        await PrepareAnew(new() { TeamId = 0 }, new() { TeamId = 1 }).StartBattle(m_BattleFieldKey, "");
    }
}
