namespace KXFrameWork.Common;

/// <summary>The figures of the system's own services, which only a program on such a device can ask.</summary>
public sealed class AndroidMemUtilsImpl : AbstractMemUtils
{
    public static readonly AndroidMemUtilsImpl Instance = new();

    protected override void GetUsedMemComplexInner() => Fail("NIL");
}
