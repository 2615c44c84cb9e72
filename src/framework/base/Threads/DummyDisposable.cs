namespace MLib;

/// <summary>Has nothing to release.</summary>
public sealed class DummyDisposable : IDisposable
{
    public static readonly DummyDisposable Instance = new();
    public static readonly DummyDisposable I = Instance;

    public void Dispose() { }
}
