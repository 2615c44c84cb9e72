namespace QinglanValley;

/// <summary>Brings the game's files up to date, and raises "FinishHotPatching" at the end.</summary>
public interface IBootScreen
{
    void Load();
}
