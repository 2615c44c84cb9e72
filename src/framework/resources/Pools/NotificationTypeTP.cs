namespace Corvane.ResourceManager;

/// <summary>Whether copies from a pool hear that they are taken and given back.</summary>
public enum NotificationTypeTP
{
    None,

    /// <summary>Tells those components that are <see cref="ISpawnDespawnReceivable"/>.</summary>
    SendMessage,
}
