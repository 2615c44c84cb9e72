namespace KXFrameWork.Rpc.Sample;

// They send back what they got, with marks.
public sealed partial class AsyncDemoService
{
    [KXSMethodLong]
    public ComplexSampleDTO Mirror0(ComplexSampleDTO arg)
    {
        LogInjected();
        arg.Tolvar = TolvarName;
        return arg;
    }

    [KXSMethodLong]
    public ComplexSampleDTO Mirror(ComplexSampleDTO arg)
    {
        LogInjected();
        Mark(arg, ".同步");
        return Older(arg, ".同步");
    }

    [KXRPCLong, KXAuth] public ComplexSampleDTO MirrorAuth(ComplexSampleDTO arg) => Mirror(arg);

    [KXRPCLong]
    public async Task<ComplexSampleDTO> MirrorAsync(ComplexSampleDTO arg)
    {
        LogInjected();
        Mark(arg, ".异步");
        if (Extra is not null)
            (arg.KVs ??= [])[nameof(Extra)] = KXJsonFacade.ToJson(Extra)!;
        await Task.Delay(2 * ShortWait).ConfigureAwait(false);
        return Older(arg, ".异步");
    }

    private static void Mark(ComplexSampleDTO arg, string mark)
    {
        foreach (var key in arg.KVs?.Keys.ToArray() ?? [])
            arg.KVs![key] += mark;
    }

    private static ComplexSampleDTO Older(ComplexSampleDTO arg, string mark)
    {
        arg.Age++;
        arg.Name += mark;
        return arg;
    }
}
