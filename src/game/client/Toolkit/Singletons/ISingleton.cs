namespace K7Engine;

public interface ISingleton
{
    /// <summary>Makes sure that it exists.</summary>
    void Active();

    /// <summary>Forgets it: the next read makes another one.</summary>
    void Release();
}
