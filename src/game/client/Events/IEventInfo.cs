namespace K7Engine.Runtime;

/// <summary>Who listens to one event.</summary>
public interface IEventInfo
{
    /// <summary>Gives it back to the pool.</summary>
    void Free();
}
