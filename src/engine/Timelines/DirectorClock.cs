namespace Engine;

public enum DirectorClock
{
    /// <summary>Follows the game's time scale.</summary>
    Game,
    Unscaled,
    /// <summary>Moves only when its time is set.</summary>
    Manual,
}
