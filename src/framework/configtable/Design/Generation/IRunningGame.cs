namespace KXFrameWork.ConfigTable;

/// <summary>A game on a device that waits for a developer's calls.</summary>
public interface IRunningGame
{
    /// <summary>Fails when the game can't be reached.</summary>
    T Call<T>(string methodName, params object?[] args);
}
