namespace QinglanValley;

/// <summary>What the game reads once its files are up to date.</summary>
public interface IGameContent
{
    /// <summary>Ends when the login can open.</summary>
    Task Load();
}
