using KXFrameWork.WebHost;

namespace KXFrameWork.Common;

/// <summary>Hands the engine's lines to <see cref="Pellix"/> where developers may watch.</summary>
public sealed class RemoteLog : IRemoteLog
{
    private static readonly bool allowed = WebHostPortHelper.CanRunReal();

    public bool Wanted => allowed || KXWebHostDefaultServer.Running;
    public string Status => PelixIceConfig.Status;

    public void TryRemoteLog(KXLogLevel level, string text, string stack) => Pellix.TryRemoteLog(level, text, stack);
}
