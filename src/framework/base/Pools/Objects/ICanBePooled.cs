namespace MLib;

public interface ICanBePooled
{
    /// <summary>Makes it as good as new. Called whenever the object is given back, also when the pool is full.</summary>
    void ResetBeforeReturnToPool();
}
