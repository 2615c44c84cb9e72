using System.Collections.Concurrent;
using System.Reflection;

namespace KXFrameWork.Common;

public static class SoloNoGeneric
{
    private static readonly ConcurrentDictionary<string, bool> reported = [];

    /// <summary>The service of a type known only at run time; null, and a log line the first time, when that fails.</summary>
    public static object? Get(Type t)
    {
        try
        {
            return typeof(Solo<>).MakeGenericType(t).GetProperty(nameof(Solo<object>.One))!
                .GetValue(null, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        catch (Exception e)
        {
            var text = $"无法创建Solo<{t}> [{e.Message}]";
            if (reported.TryAdd(text, true))
                DefaultLogger.One.Error(text);
            return null;
        }
    }
}
