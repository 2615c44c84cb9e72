namespace KXFrameWork.EG.Diagnostics.Counter;

public interface ICounter
{
    CounterType CounterType { get; }
    string Name { get; }
    long Decrement();
    float GetNextValue();
    long Increment();
    long IncrementBy(long value);
}

public enum CounterType
{
    Undefined,
    Numeric,
    Average,
    CountPerSecound,
    WindowsPerformanceCounter,
}

/// <summary>Stands where nobody wants to count.</summary>
public sealed class EmptyCounter : ICounter
{
    public static readonly EmptyCounter Instance = new();

    private EmptyCounter() { }

    public CounterType CounterType => CounterType.Undefined;
    public string Name => "";
    public long Decrement() => 0;
    public float GetNextValue() => 0;
    public long Increment() => 0;
    public long IncrementBy(long value) => 0;
}
