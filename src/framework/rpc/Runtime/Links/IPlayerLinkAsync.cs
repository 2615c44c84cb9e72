namespace KXFrameWork.Net;

public interface IPlayerLinkAsync : IPlayerLink
{
    /// <summary>Ends with the link.</summary>
    Task MainTask { get; }
}
