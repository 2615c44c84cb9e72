namespace KXFrameWork.Common;

/// <summary>Hands the engine's lines to <see cref="Pellix"/> where developers may watch.</summary>
[KXInitOnBoot(1034), KXExcludeFromScan]
public sealed class RemoteLog : IRemoteLog
{
    private static readonly bool allowed = WebHostPortHelper.CanRunReal();

    // It is asked for each line, from the first on: a player's game never loads the web server for it.
    public bool Wanted => allowed || WebHostBooter.HasStarted;
    public string Status => PelixIceConfig.Status;

    public void TryRemoteLog(KXLogLevel level, string text, string stack) => Pellix.TryRemoteLog(level, text, stack);
}
