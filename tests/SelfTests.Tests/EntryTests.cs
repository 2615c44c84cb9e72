using KXFrameWork.WebHostDefault.Demo;
using SelfTests.Runner;

namespace SelfTests.Tests;

/// <summary>They change switches of the whole process and wait for seconds, so they are alone here, one after the other.</summary>
public class EntryTests
{
    public EntryTests() => Setup.Begin();

    public static TheoryData<string> Names => [.. Entries.All.Keys.Except(Entries.OnlyFigures)];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task All_is_well(string name) => Assert.Null(await Entries.Run(name));

    /// <summary>What wants to go on there waits for the next frame, which doesn't come before the test is over.</summary>
    [Fact]
    public void The_server_for_developers_can_be_tried_on_a_main_thread()
    {
        var main = new Thread(static () =>
        {
            SynchronizationContext.SetSynchronizationContext(new NoFrames());
            KXWebHostRPCDemo.DoInner(https: false, port: 0);
        }) { IsBackground = true };
        main.Start();
        Assert.True(main.Join(TimeSpan.FromMinutes(1)));
    }

    private sealed class NoFrames : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) { }
    }
}
