/*
 * Holds the warm-up open with two events and checks that a call made meanwhile waits for it, then
 * completes whether or not the warm-up throws.
 */
namespace Serialization.Tests.Facade;

public class WarmUpTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Calls_wait_for_the_warm_up_and_go_on_even_if_it_fails(bool fails)
    {
        using var started = new ManualResetEventSlim();
        using var finish = new ManualResetEventSlim();
        TestBooster.One.OnWarmUp = () =>
        {
            // Runs inside the warm-up, so it must get through while other callers wait, or started
            // would never be set.
            Serializer.DeepClone(new System.Numerics.Vector2(1, 2));
            started.Set();
            finish.Wait();
            if (fails)
                throw new InvalidOperationException("a sample can't be written");
        };
        var warmUp = Task.Run(DirectProtoBufTools.SafeWarmUpPB);
        started.Wait();

        var call = Task.Run(static () => DirectProtoBufTools.Serialize(7));
        Assert.NotSame(call, await Task.WhenAny(call, Task.Delay(50)));
        finish.Set();
        await warmUp;
        Assert.Equal([8, 7], await call);
    }
}
