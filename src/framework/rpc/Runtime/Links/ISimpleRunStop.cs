/*
 * Lets an owner start work, signal it to stop and await its task.
 */
namespace KXFrameWork.Net;

public interface ISimpleRunStop
{
    Task MainTask { get; }
    Task RunAsync();
    void SignalStop();
}
