namespace MLib;

/// <summary>Leaves a <see cref="KXInterlockedBool"/> when disposed.</summary>
public readonly struct InterlockedBoolStrict(KXInterlockedBool flag) : IDisposable
{
    public void Dispose() => flag.Exit();
}
