namespace KXFrameWork.Net;

public interface IPlayerLinkClient : IPlayerLink, IHasTrashCounter, IHasUsageInfo
{
    /// <summary>The server refused, with these bytes.</summary>
    event Action<IPlayerLinkClient, byte[], int, int>? RefusedEvent;
}
