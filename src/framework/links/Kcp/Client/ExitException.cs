namespace KXFrameWork.Net;

/// <summary>Ends a link from within, with its last status.</summary>
internal sealed class ExitException(PlayerLinkStatus status, string message, Exception? cause = null) : Exception(message, cause)
{
    public PlayerLinkStatus Status => status;
}
