namespace KXFrameWork.Common;

/// <summary>The boot step of the fast JSON serializer.</summary>
[KXInitOnBoot(1024)]
public static class FastJsonBooter
{
    public static bool Enable_Do()
    {
        if (FastJsonStatus.Disabled)
            Mini.Info("FastJson没有被激活");
        return !FastJsonStatus.Disabled;
    }

    /// <summary>This build has no such serializer, so a program that asks for it hears so at its start.</summary>
    [KXAutoInvokeMethod]
    public static void Do() => throw new NotSupportedException("FastJson没有序列化引擎");
}
