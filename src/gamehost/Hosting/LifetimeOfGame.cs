using System.Runtime.InteropServices;
using Microsoft.Extensions.Hosting;

namespace GameHost.Hosting;

/// <summary>
/// Ctrl+C, the end of a session and of its terminal reach this process together with the game, which still has to say goodbye. So
/// the host passes over them: it ends with its input. Who started it in a terminal ends it like any program.
/// </summary>
internal sealed class LifetimeOfGame : IHostLifetime, IDisposable
{
    private static readonly TaskCompletionSource asked = new(TaskCreationOptions.RunContinuationsAsynchronously);

    private readonly PosixSignalRegistration
        interrupted = Take(PosixSignal.SIGINT), terminated = Take(PosixSignal.SIGTERM), hungUp = Take(PosixSignal.SIGHUP);

    /// <summary>Completes when it is time to leave.</summary>
    public static Task End() => Task.WhenAny(asked.Task, Task.Run(static () =>
    {
        while (Console.ReadLine() is not null) { }
    }));

    public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
    public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;

    public void Dispose()
    {
        interrupted.Dispose();
        terminated.Dispose();
        hungUp.Dispose();
    }

    private static PosixSignalRegistration Take(PosixSignal signal) => PosixSignalRegistration.Create(signal, static taken =>
    {
        taken.Cancel = true;
        if (!Console.IsInputRedirected)
            asked.TrySetResult();
    });
}
