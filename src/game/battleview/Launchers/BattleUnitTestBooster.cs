namespace K7.BattleGUI;

/// <summary>The battle that tests itself, on a battle screen that is open.</summary>
public sealed class BattleUnitTestBooster : BattleLauncher
{
    public override void StartBattle()
    {
        BattleView.I!.SetBattleConfig(m_ConfigAsset);
        BattleView.I.StartBattleUnitTest().CatchAndLog();
    }

    protected override void OnStart() => StartBattle();
}
