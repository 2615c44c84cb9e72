using KXFrameWork.Rpc.Sample.Client;

namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
    /// <summary>Calls over a link that loses a third of them: each ends exactly once, well or not.</summary>
    public static async Task DoWithErrors(int count)
    {
        Register();
        var before = KXRpcFakeFacade.EnumError;
        var ends = new int[count];
        var (well, badly, all) = (0, 0, new CountdownEvent(count));
        using var client = KXRpcFakeFacade.Create(new DummyRpcClientContext(smart: false));
        Check.Equal(RpcClientStatus.Connected, await client.Connect().ConfigureAwait(false));
        KXRpcFakeFacade.EnumError = true;
        try
        {
            for (var i = 0; i < count; i++)
            {
                var index = i;
                client.CallInner0<int>(Service + "NoArg", (_, _) => End(ref well, index), null, _ => End(ref badly, index));
            }
            Check.True(all.Wait(TimeSpan.FromSeconds(30)));
        }
        finally
        {
            KXRpcFakeFacade.EnumError = before;
        }
        // One that ended twice would do so now.
        await Task.Delay(100).ConfigureAwait(false);
        Check.True(Array.TrueForAll(ends, static one => one == 1));
        Check.True(well > 0 && badly > 0);
        logger.Success("{0}个调用各结束一次，成功{1} 失败{2}，" + Expected, count, well, badly);

        void End(ref int kind, int index)
        {
            Interlocked.Increment(ref kind);
            if (Interlocked.Increment(ref ends[index]) == 1)
                all.Signal();
        }
    }
}
