namespace Patterns;

public interface IPoolableObject
{
    /// <summary>Forgets what it was used for.</summary>
    void Restart();
}
