using KXFrameWork.DTO.Tolvar;

namespace KXFrameWork.Tolvar;

/// <summary>Services without a server: what dispatch contexts can find and run. Clients get here what the demo server pushes.</summary>
[KXService("_Demo")]
public sealed partial class TolvarDemoService
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TolvarTest");

    [KXInject] public TolvarDemoInfo? Info { get; set; }
    [KXInject] public string? Name { get; set; }
    [KXInject] public int Age { get; set; }
    [KXInject] public IRpcContext? ClientContext { get; set; }
    [KXInject] public ActionExtraDemoType? ExtraDemo { get; set; }
    [KXInject] public ActionExtraDemoTypeB? ExtraDemoB { get; set; }

    public static void RegisterSelf() => TolvarContext.Default.ScanType(typeof(TolvarDemoService));

    [KXSMethodLong] public static List<TolvarDemoInfo> DoList(List<TolvarDemoInfo> dtos) => dtos;
    [KXSMethodLong] public void VoidTest(ComplexSampleDTO dto) => Tell("₪VoidTest执行", dto);
    [KXSMethodLong] public void Exception(string msg) => throw new Exception("这里只是测试一下异常[" + msg + "]");
    [KXSMethodLong] public void OSD(string msg) => logger.Info("{0}", "₪OSD:[" + msg + "]");
    [KXSMethod] public static string TolvarDemoService_Dump() => TolvarCenterDefault.Context.DumpRunners(showHidden: true);
    [KXSMethod] public string TolvarDemoService_ShowInject(string arg0, int arg1) => $"TolvarDemoService_ShowInject({arg0},{arg1}) {this}";
    [KXSMethodLong] public string Hello(string arg) => $"TolvarDemoService.Hello({arg}) {this}";
    [KXSMethod] public string TolvarDemoService_Hello(string arg) => $"TolvarDemoService_Hello({arg}) {this}";
    [KXSMethod] public static string TolvarDemoService_Echo(string arg) => arg;

    [KXSMethod]
    public static async Task<string> TolvarDemoService_HelloStatic(string arg)
    {
        await Task.Delay(1).ConfigureAwait(false);
        return $"HelloStatic({arg})";
    }

    [KXSMethod] public static string TolvarDemoService_HelloStatic1() => "HelloStatic1()";

    /// <summary>Names its neighbour, as it always has.</summary>
    [KXSMethod] public static string TolvarDemoService_HelloStatic2(string arg, int aaa) => $"HelloStatic1({arg},{aaa})";

    public override string ToString() => $"Info[{(Info is null ? "" : The<INJson>.One.ToJsonN(Info))}] Name[{Name}] Age[{Age}]";

    private void Tell(string what, ComplexSampleDTO dto) =>
        logger.Debug("{0} <<<  {1} >>> Extra[{2}] ExtraDemoB[{3}]", what, dto.ToStringG(), ExtraDemo, ExtraDemoB);
}
