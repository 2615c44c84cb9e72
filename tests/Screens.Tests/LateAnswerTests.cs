namespace Screens.Tests;

public sealed class LateAnswerTests : IDisposable
{
    private readonly GameWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>Otherwise the whole run would stand still now and then.</summary>
    [Fact]
    public void What_is_answered_after_the_last_frame_holds_no_test()
    {
        var answer = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _ = Wait();
        game.Wait(0.1f);
        var other = new Thread(answer.SetResult);
        other.Start();
        other.Join();
        // On its way to the next frame, which never comes.
        Thread.Sleep(50);

        async Task Wait() => await answer.Task;
    }
}
