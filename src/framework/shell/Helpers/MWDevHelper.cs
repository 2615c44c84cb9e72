namespace KXFrameWork.Common;

/// <summary>Tells developers which switches are on.</summary>
public static class MWDevHelper
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("devconfig");

    public static void WarnOnce(string text) => logger.WarnOnce(text);
}
