namespace RV58.Roguelike;

/// <summary>Plays the films that journeys show. Without one they are left out.</summary>
public interface IFilmPlayer : ISolo
{
    /// <param name="graph">The key of the film's graph.</param>
    Task Play(string graph);
}
