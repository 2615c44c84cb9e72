namespace MLib;

/// <summary>Fills the placeholders of log lines. A line is worth more than its arguments, so this never fails.</summary>
public static class LogText
{
    /// <summary>Some exceptions can't even say what they are.</summary>
    public static string Of(Exception e)
    {
        try
        {
            return e.ToString();
        }
        catch (Exception failure)
        {
            return $"{e.GetType()} [{failure.GetType()}]";
        }
    }

    /// <summary>The format as it stands when there are no arguments, and marked "INNERERR" when they don't fit it.</summary>
    public static string Format(string? format, object?[]? args)
    {
        if (format is null)
            return "";
        try
        {
            return format.f(args);
        }
        catch (Exception e)
        {
            MLibMin.MLibBasicSupport.Error(Of(e));
            return $"INNERERR: [{format}] [{args!.Length}]";
        }
    }
}
