using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Something that is being loaded. Await it, let a routine yield it, show its <see cref="Progress"/>, or take the
/// <see cref="Result"/>: that finishes it at once, without another frame. What fails gives null and a line in the console.
/// </summary>
public sealed class Loading<T> : IWaitable where T : class
{
    private readonly TaskCompletionSource<T?> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Func<T?> finish = null!;
    private readonly Preparation preparation = null!;

    /// <summary>First the preparation, then <paramref name="finish"/> on the world's thread.</summary>
    internal Loading(World world, Preparation preparation, Func<T?> finish)
    {
        (this.preparation, this.finish) = (preparation, finish);
        preparation.Work.ContinueWith(_ => world.MainThread.Post(Finish), TaskScheduler.Default);
    }

    internal Loading(World world, Action<Action<float>> prepare, Func<T?> finish) : this(world, new Preparation(prepare), finish) { }

    /// <summary>Nothing is left to be done.</summary>
    internal Loading(T? result)
    {
        (IsDone, Result) = (true, result);
        done.SetResult(result);
    }

    public bool IsDone { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : preparation.Progress * 0.9f;

    public T? Result
    {
        get
        {
            if (!IsDone)
            {
                preparation.Work.Wait();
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

/// <summary>What other threads do for a load. Several loads may wait for the same.</summary>
internal sealed class Preparation
{
    /// <param name="work">Tells how far it got, 0 to 1.</param>
    public Preparation(Action<Action<float>> work) => Work = Task.Run(() =>
    {
        try
        {
            work(part => Progress = part);
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
    });

    public Task Work { get; }
    public float Progress { get; private set; }
}
