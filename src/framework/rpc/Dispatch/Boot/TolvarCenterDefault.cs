namespace KXFrameWork.Common;

public static class TolvarCenterDefault
{
    public static readonly IKXLogger Logger = KXLogManager.GetLogger("Tolvar");

    public static TolvarContext Context => TolvarContext.Default;
}
