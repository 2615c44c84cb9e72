using KXFrameWork.Demo;
using KXFrameWork.Component;
using KXFrameWork.Tolvar;
using KXFrameWork.WebHostDefault.Demo;
using Merrow.Test;

namespace SelfTests;

/// <summary>
/// Runs self-tests in the game, on the device that it is on, if a developer asks for them with files in the folder of
/// options. What they find is in the log; none of them holds up the game.
/// </summary>
public static class SelfTestBooter
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SelfTest");

    /// <param name="demoPort">Where a server for developers is tried.</param>
    public static void Link(uint demoPort)
    {
        OnBoot("ContainerSelfTestRunner", "Fixture_Container", 1025, ContainerSelfTestRunner.SelfTest);
        OnBoot("Fixture_ZeroAllocFormat", 4097, static () =>
        {
            ZeroAllocFormatFixture.Do(dumpToFile: true, dumpToMini: true);
            StrSplitPooledFixture.Do();
        });
        OnBoot("Fixture_FastJson", 4097, static () => FastJsonFixture.Do(false, false));
        OnBoot("CharSpanTestRunner", "Fixture_CharSpanMem", 4097, static () =>
        {
            for (var i = 0; i < 2; i++)
                CharSpanTestRuntime.TestCharSpan();
            for (var i = 0; i < 2; i++)
                CharSpanTestRuntime.TestNoCharSpan();
        });
        if (!PlatformAware.IsEditor)
            OnBoot("ReflectionTestAutoRunner", "Fixture_MethodReflectionInvoke", 6000, ReflectionTest.Do);
        OnBoot("WebHostDemoPort.txt", 4097, () => KXWebHostRPCDemo.Do(https: false, demoPort));
        OrderedManualBootLoader.Add(typeof(JsonProtoTest), 1024, nameof(JsonProtoTest), JsonProtoTest.Enable_Do, JsonProtoTest.Do);
        ApplicationEventHub.OnMainSceneLoadedFirstTime += static () => TolvarDemoService.SelfTest();
    }

    private static void OnBoot(string option, int order, Action test) => OnBoot(option, option, order, test);

    private static void OnBoot(string step, string option, int order, Action test)
    {
        if (KXRuntimeOptions.Has(option))
            OrderedManualBootLoader.Add(typeof(SelfTestBooter), order, step, null, () => OnPlayInvoker.DoIfPlayAndRegister(() => Try(option, test)));
    }

    internal static void Try(string name, Action test)
    {
        try
        {
            test();
            logger.Success("{0} 自测通过", name);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "{0} 自测失败", name);
        }
    }
}
