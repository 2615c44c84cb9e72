using KXFrameWork.DTO.Tolvar;

namespace KXFrameWork.Tolvar;

public sealed partial class TolvarDemoService
{
    private const string Sample = "天王盖地虎";

    /// <summary>Finds and runs methods of each kind, twice: the second time everything is known.</summary>
    /// <returns>All went well.</returns>
    public static bool SelfTest() => !SelfTestInner(0) && !SelfTestInner(1);

    /// <returns>Something failed.</returns>
    public static bool SelfTestInner(int seq)
    {
        using var watch = ExeTimerS.Get();
        Mini.Info("TolVar自测开始 #{0}", seq);
        // A context of its own: nobody else can call the service.
        var context = new TolvarContext("TolvarTest" + seq, link: false, cleanPluginMode: true, readyToServe: true);
        context.ScanType(typeof(TolvarDemoService));
        TolvarDemoInfo info = new() { Id = 18, Name = "MW" };
        var failed = false;

        Try("TolvarDemoService.DoList", address =>
        {
            Check.Equal(1, context.FindRunner<List<TolvarDemoInfo>, List<TolvarDemoInfo>>(address)!.Value.ExecStatic(new List<TolvarDemoInfo> { info })!.Count);
            return null;
        });
        Try("TolvarDemoService_ShowInject", address =>
        {
            var text = context.FindRunner<string, int, string>(address)!.Value
                .CreateAndExec([info, 44, "Merrow"], out TolvarDemoService service, Sample, 2021);
            Check.Equal(("Merrow", 44, 18, "MW"), (service.Name, service.Age, service.Info?.Id, service.Info?.Name));
            return text;
        });
        Try("TolvarDemoService_Hello", address =>
            context.FindRunner<string, string>(address)!.Value.CreateAndExecSingleInput(Sample, info, "Vancouver", 99));
        Try("TolvarDemoService_HelloStatic", address => context.FindRunnerSyncOrAsync<string, string>(address)!.Value.ExecuteSync0(Sample));
        Try("TolvarDemoService_HelloStatic1", address => context.FindRunner<string>(address)!.Value.ExecStatic());
        Try("TolvarDemoService_HelloStatic2", address => context.FindRunner<string, int, string>(address)!.Value.ExecStatic("赞歌", 222));

        context.RemoveIf("自测结束");
        if (failed)
            logger.Fatal("TolVar自测失败#{0}，耗时 {1} ✗✗✗", seq, watch.ElapsedStr);
        else
            logger.Info("TolVar自测成功#{0}，耗时 {1} ✓✓✓", seq, watch.ElapsedStr);
        return failed;

        void Try(string address, Func<string, string?> step)
        {
            try
            {
                if (step(address) is { } text)
                    Mini.Info("{0}", text);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "{0} 自测异常", address);
                failed = true;
            }
        }
    }
}
