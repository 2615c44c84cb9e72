using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Something that is being loaded. Await it, let a routine yield it, show its <see cref="Progress"/>, or take the
/// <see cref="Result"/>: that finishes it at once, without another frame. What fails gives null and a line in the console.
/// </summary>
public sealed class Loading<T> : IWaitable where T : class
{
    private readonly TaskCompletionSource<T?> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Func<T?> finish;
    private readonly Task work;
    private float prepared;

    /// <summary>First <paramref name="prepare"/> on another thread, telling how far it got, then <paramref name="finish"/> on the world's.</summary>
    internal Loading(World world, Action<Action<float>> prepare, Func<T?> finish)
    {
        this.finish = finish;
        work = Task.Run(() =>
        {
            try
            {
                prepare(part => prepared = part);
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e);
            }
            world.MainThread.Post(Finish);
        });
    }

    public bool IsDone { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : prepared * 0.9f;

    public T? Result
    {
        get
        {
            if (!IsDone)
            {
                work.Wait();
                Finish();
            }
            return field;
        }
        private set;
    }

    public bool KeepWaiting => !IsDone;
    public Task<T?> AsTask() => done.Task;
    public TaskAwaiter<T?> GetAwaiter() => done.Task.GetAwaiter();

    private void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        try
        {
            Result = finish();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
        done.SetResult(Result);
    }
}
