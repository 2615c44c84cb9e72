namespace QinglanValley;

/// <summary>Who plays. Whoever knows the game host binds this.</summary>
public interface IGameSession
{
    /// <summary>Tells what is kept on this machine for each player; empty before the login.</summary>
    string PlayerId { get; }

    /// <summary>Ends the connection to the game host.</summary>
    void LogOut();
}
