namespace Rpc.Tests.Runtime.Slots;

public class SlotTests
{
    private sealed class Lamp;

    [Fact]
    public void A_service_of_the_context_is_bound_once_the_dispatcher_runs()
    {
        Dorrin.Boot(DorrinContext.Default);
        Assert.Null(PSolo<Lamp>.One);
        var lamp = PSolo<Lamp>.Bind(new Lamp());
        Assert.Same(lamp, PSolo<Lamp>.One);
    }

    [Fact]
    public void A_lazy_service_is_made_once_even_when_that_fails()
    {
        var made = 0;
        var lamp = LazyResolve<Lamp>.Create(() => ++made == 1 ? throw new InvalidOperationException("dark") : new Lamp());
        Assert.Throws<InvalidOperationException>(() => lamp.Value);
        Assert.Throws<InvalidOperationException>(() => lamp.Value);
        Assert.Equal(1, made);
    }

    [Fact]
    public async Task A_promise_ends_as_its_task()
    {
        var done = new TaskCompletionSource<int>();
        var result = 0;
        done.Task.ToPromise().Then(value => result = value);
        done.SetResult(7);
        Assert.Equal(7, result);

        await Assert.ThrowsAsync<FormatException>(() => Task.FromException(new FormatException()).ToPromise().ToTask());
        await Assert.ThrowsAsync<TaskCanceledException>(() => Task.FromCanceled(new(true)).ToPromise().ToTask());
    }
}
