/*
 * Gives code that knows only an interface access to a link's logs.
 */
namespace KXFrameWork.Net;

public interface IHasLinkLogs
{
    LinkLogs Logs { get; }
}
