namespace K7.BattleSystem;

/// <summary>The speed of the rest of the game, which goes along with a battle's.</summary>
public interface IBattleTimeScale : ISolo
{
    void Set(float timeScale);
}
