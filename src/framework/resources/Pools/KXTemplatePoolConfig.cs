namespace Corvane.ResourceManager;

/// <param name="Path">The template's key.</param>
/// <param name="Cap">The most copies that its pool has, at work or idle; 0 for any number.</param>
/// <param name="Preload">How many are made before anybody asks.</param>
public sealed record KXTemplatePoolConfig(string Path, int Cap, int Preload, NotificationTypeTP NotifyType = NotificationTypeTP.None)
{
    internal string Name { get; } = System.IO.Path.GetFileNameWithoutExtension(Path).ToLowerInvariant();
}
