namespace K7.BattleSystem;

/// <summary>Learns that a battle of the story begins. The program binds one.</summary>
public interface IBattleStartListener : ISolo
{
    void BattlePVEStart(string bfKey, BattleInstance battle);
}
