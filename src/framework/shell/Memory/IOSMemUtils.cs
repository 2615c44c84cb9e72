namespace KXFrameWork.Common;

/// <summary>The system tells no figures.</summary>
public sealed class IOSMemUtils : AbstractMemUtils
{
    public static readonly IOSMemUtils Instance = new();

    protected override void GetUsedMemComplexInner()
    {
        CallSysFuncCount++;
        Succeed(0, 0, 0);
    }
}
