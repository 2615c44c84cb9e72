using KXFrameWork.DTO.Tolvar;
using KXFrameWork.Tolvar;

namespace KXFrameWork.Rpc.Demo;

/// <summary>Packs calls, reads them again and runs them on objects of this process: from the bytes, and from what people can read.</summary>
public static class PackedKXSMethodDemo
{
    private const string InjectedDemo =
        "TolvarDemoService_ShowInject(天王盖地虎,2021) Info[{\"Id\":18,\"Name\":\"MW\"}] Name[Merrow] Age[44]";
    private const string InnerDemo = "TolvarDemoServiceInnerInner.DoVoid(1, Merrow) Memo=备注 InjectedInt=999";
    private const string InnerDemoMany = "TolvarDemoServiceInnerInner.DoVoid(1, Merrow, "
        + "[Age[11] Name[Merrow] Attrs[] Kvs[{\"xx\":\"yy\"}] Tolvar[]], True) Memo=备注 InjectedInt=999";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("PackedKXSDemo");

    public static void Do() => DoAsync().CatchAndLog(logger);

    public static async Task DoAsync()
    {
        const string show = "TolvarDemoService_ShowInject", test = "TolvarDemoService.VoidTest";
        TolvarDemoService.RegisterSelf();
        var readable = CallInfoReadableConfig.YamlItem();
        var sample = ComplexSampleDTO.CreateMW();

        object?[] injected = [new TolvarDemoInfo { Id = 18, Name = "MW" }, 44, "Merrow"];
        await OnService(MethodPacker.Expect<string>.Serialize(show, "天王盖地虎", 2021, injected, readable, null), InjectedDemo).ConfigureAwait(false);
        await OnService(MethodPacker.Expect<string>.CreateStream(show, "天王盖地虎", 2021, injected, readable, null).ToArrayAndDispose(), InjectedDemo).ConfigureAwait(false);
        await OnService(MethodPacker.Void.CreateStream(test, sample, injected, readable, null).ToArrayAndDispose(), null).ConfigureAwait(false);
        await OnService(MethodPacker.Void.Serialize(test, sample, injected, readable, null), null).ConfigureAwait(false);
        await OnService(MethodPacker.Void.Serialize(test, injected, readable, null), null, sample).ConfigureAwait(false);

        injected = [999];
        await OnObjects(MethodPacker.Void.Serialize("this.I.II.DoVoid", 1, "Merrow", injected, readable, null), null).ConfigureAwait(false);
        await OnObjects(MethodPacker.Void.Serialize("this.I.II.DoVoid", 1, injected, readable, null), null, "Merrow").ConfigureAwait(false);
        await OnObjects(MethodPacker.Expect<string>.Serialize("this.I.II.DoStr", 1, "Merrow", injected, readable, null), InnerDemo).ConfigureAwait(false);
        await OnObjects(MethodPacker.Expect<string>.Serialize("this.I.II.DoStr", injected, readable, null), InnerDemo, 1, "Merrow").ConfigureAwait(false);
        await OnObjects(MethodPacker.Expect<string>.Serialize("this.I.II.DoStrMany", 1, injected, readable, null), InnerDemoMany, "Merrow", sample, true).ConfigureAwait(false);

        Task OnService(byte[] call, string? answer, params object?[] furtherArgs) => Run(
            call, readable, new TolvarDemoService { ExtraDemoB = new() { NameB = "ExtraB" } },
            [new ActionExtraDemoType { Age = 111, Name = "ExtraDemo" }], furtherArgs, answer);

        Task OnObjects(byte[] call, string? answer, params object?[] furtherArgs)
        {
            var demo = new TolvarLocalDemo();
            demo.I.II.Memo = "备注";
            return Run(call, readable, demo, [], furtherArgs, answer);
        }
    }

    /// <summary>The bytes and the readable call say the same.</summary>
    public static void AssertSame(byte[] data, CallInfoReadableConfig cirs)
    {
        Check.True(MethodPacker.UnPack(TolvarContext.Default, data).EqualsG(cirs.SmartCir));
        Check.Same(data, MethodPacker.Pack(cirs.SmartCir!, DorrinContext.Default));
    }

    /// <param name="answer">Null for a method without a result.</param>
    private static async Task Run(
        byte[] call, CallInfoReadableConfig readable, object target, object?[] members, object?[] furtherArgs, string? answer)
    {
        AssertSame(call, readable);
        IsRight(PackedMethodExecutor.Invoke(call, target, members, furtherArgs));
        IsRight(PackedMethodExecutor.Invoke(readable.SmartCir!, target, members, furtherArgs));
        IsRight(await PackedMethodExecutor.InvokeAsync(call, target, members, furtherArgs).ConfigureAwait(false));
        IsRight(await PackedMethodExecutor.InvokeAsync(readable.SmartCir!, target, members, furtherArgs).ConfigureAwait(false));

        void IsRight(CallAnswer given) => Check.Equal(
            (answer is not null, answer, ErrorCode.Success, null), (given.Result.HasValue, (string?)given.Result.Value, given.Code, given.Text));
    }
}
