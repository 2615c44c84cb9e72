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
