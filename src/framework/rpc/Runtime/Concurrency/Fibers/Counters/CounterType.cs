namespace KXFrameWork.EG.Diagnostics.Counter;

public enum CounterType
{
    Undefined,
    Numeric,
    Average,
    CountPerSecound,
    WindowsPerformanceCounter,
}
