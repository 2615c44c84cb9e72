namespace MLib;

/// <summary>Counts live objects of a kind, and how large they get.</summary>
public interface IKXCounter
{
    int MaxSize { get; }
    int MaxCount { get; }

    /// <summary>How many came alive since the last reset.</summary>
    int Touched { get; }

    int Count { get; }

    void Inc();
    void Dec();

    /// <summary>Starts the statistics anew from what is alive now.</summary>
    void ResetMaxAndTouched();

    void Reset();
    void NewSize(int size);
}
