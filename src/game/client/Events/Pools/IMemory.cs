namespace K7Engine;

/// <summary>An object that a <see cref="MemoryPool"/> can lend again.</summary>
public interface IMemory
{
    /// <summary>Forgets everything, as if it were new.</summary>
    void Clear();
}
