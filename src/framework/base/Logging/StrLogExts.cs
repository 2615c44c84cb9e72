namespace MLib;

/// <summary>Writes a text and hands it back, inside an expression.</summary>
public static class StrLogExts
{
    public static string InfoToConsole(this string info)
    {
        Mini.Info(info);
        return info;
    }

    public static string WarnToConsole(this string info)
    {
        Mini.Warn(info);
        return info;
    }

    public static string ErrorToConsole(this string info)
    {
        Mini.Error(info);
        return info;
    }

    public static string SuccessToConsole(this string info)
    {
        Mini.Success(info);
        return info;
    }

    public static string InfoBy(this string str, IKXLogger logger, params object?[] args)
    {
        logger.Info(str, args);
        return str;
    }
}
