/*
 * Describes something whose stopping is asynchronous: Stop returns a task to await.
 */
namespace KXFrameWork.Net;

public interface IAsyncStopable
{
    Task Stop();
}
