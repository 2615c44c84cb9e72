namespace KXFrameWork.Net;

public static class PlayerLinkStatusExt
{
    public static bool IsClosable(this PlayerLinkStatus status) =>
        status is >= PlayerLinkStatus.InConnect and <= PlayerLinkStatus.Connected;

    /// <summary>Data may still come.</summary>
    public static bool IsDownAlive(this PlayerLinkStatus status) =>
        status.IsClosable() || status is PlayerLinkStatus.Closing1 or PlayerLinkStatus.Closing2;

    /// <summary>Data may be sent.</summary>
    public static bool IsUpAlive(this PlayerLinkStatus status) => status == PlayerLinkStatus.Connected;

    /// <summary>A link that never started isn't dead.</summary>
    public static bool IsDead(this PlayerLinkStatus status) => status != PlayerLinkStatus.NULL && !status.IsDownAlive();
}
