namespace Corvane.ResourceManager;

/// <summary>How far a game with mods has come.</summary>
public enum GameStage
{
    /// <summary>On the way to the title, from there to the lobby, or to a map.</summary>
    Loading,

    /// <summary>The player can log in.</summary>
    Title,

    /// <summary>The player has been in the lobby, and may be anywhere by now.</summary>
    Lobby,

    /// <summary>It has ended.</summary>
    Over,
}
