namespace KXFrameWork.EG.Concurrency.Core;

public interface IThreadPool
{
    void Queue(Action callback);

    /// <param name="context">Names the work for those who look at what runs.</param>
    void Queue(string? context, Action callback);
}
