namespace MLib;

public interface ICanBeDirty
{
    /// <summary>Something waits to be dealt with.</summary>
    bool Dirty { get; }
}
