using System.Runtime.InteropServices;
using Microsoft.Extensions.Hosting;

namespace GameHost.Hosting;

/// <summary>
/// Ctrl+C, the end of a session and of its terminal reach this process together with the game, which still has to say goodbye. So
/// the host passes over them: it ends with its input.
/// </summary>
internal sealed class LifetimeOfGame : IHostLifetime, IDisposable
{
    private readonly PosixSignalRegistration
        interrupted = PassOver(PosixSignal.SIGINT), terminated = PassOver(PosixSignal.SIGTERM), hungUp = PassOver(PosixSignal.SIGHUP);

    public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
    public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;

    public void Dispose()
    {
        interrupted.Dispose();
        terminated.Dispose();
        hungUp.Dispose();
    }

    private static PosixSignalRegistration PassOver(PosixSignal signal) => PosixSignalRegistration.Create(signal, static passed => passed.Cancel = true);
}
