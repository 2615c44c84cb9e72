using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Resources;
using System.Text;
using MLib.Files;

namespace MLib;

/// <summary>Times, exceptions, methods and modules as people read them; files that lie in modules.</summary>
public static class OtherExts
{
    /// <summary>Number and names of a culture, for logs.</summary>
    public static string ToStrG(this CultureInfo? ci) =>
        ci is null ? "NIL" : $"#{ci.LCID}|{ci.IetfLanguageTag}|{ci.EnglishName}|{ci.Name}|{ci.NativeName}|{ci.DisplayName}";

    public static string ToHttp(this bool https) => https ? "https://" : "http://";
    public static string ToHttp(this bool https, string server, uint port) => $"{https.ToHttp()}{server}:{port}/";

    /// <summary>A tick or a cross.</summary>
    public static string ToRW(this bool v) => v ? "√" : "×";

    /// <summary>The mark that lets a line in the log stand out as a success.</summary>
    public static string ToGreenIf(this bool v) => v ? "₪" : "";

    /// <summary>For enumerations of byte, short, int and long.</summary>
    public static bool HasG<T>(this T @enum, T value) where T : struct, Enum =>
        Type.GetTypeCode(typeof(T)) is TypeCode.Byte or TypeCode.Int16 or TypeCode.Int32 or TypeCode.Int64
            ? @enum.HasFlag(value)
            : throw new NotSupportedException("Enums of type " + typeof(T).Name);

    /// <summary>Null when nobody else needed the object any more.</summary>
    public static object? SafeGet(this WeakReference w) => w.Target;

    /// <summary>The parts that aren't zero, as in 1天05分; "0秒" when there is none.</summary>
    public static string FormatTimeSpanShort(this TimeSpan ts, bool includeMS = true)
    {
        var text = new StringBuilder();
        Append("{0}天", ts.Days);
        Append("{0:00}小时", ts.Hours);
        Append("{0:00}分", ts.Minutes);
        if (includeMS)
            Append("{0:0.000}秒", (ts.Seconds * 1000 + ts.Milliseconds) / 1000.0);
        else
            Append("{0}秒", ts.Seconds);
        return text.Length == 0 ? "0秒" : text.ToString();

        void Append(string format, double part)
        {
            if (part > 0)
                text.AppendFormat(CultureInfo.CurrentCulture, format, part);
        }
    }

    /// <summary>As a clock shows it, beginning with the first part that isn't zero: 1-02:00:00.000.</summary>
    public static string FormatTimeSpanFixed(this TimeSpan ts, bool includeMS)
    {
        var text = new StringBuilder();
        if (ts < TimeSpan.Zero)
        {
            text.Append('-');
            ts = ts.Negate();
        }
        if (ts.Days > 0)
            text.Append(CultureInfo.CurrentCulture, $"{ts.Days}-");
        Append("{0:00}:", ts.Hours);
        Append("{0:00}:", ts.Minutes);
        if (includeMS)
            Append("{0:00.000}", (ts.Seconds * 1000 + ts.Milliseconds) / 1000.0);
        else
            Append("{0:00}", ts.Seconds);
        return text.ToString();

        void Append(string format, double part)
        {
            if (part > 0 || text.Length > 0)
                text.AppendFormat(CultureInfo.CurrentCulture, format, part);
        }
    }

    /// <summary>As a clock in seven characters, or more from an hour on, so that lines stand below each other.</summary>
    public static string FormatTimeSpanFixedLen(this TimeSpan ts) =>
        ts.TotalHours >= 1 ? $"{(int)ts.TotalHours}:{ts.Minutes:00}:{ts.Seconds:00}"
        : ts.Minutes >= 1 ? $"  {ts.Minutes,2}:{ts.Seconds:00}"
        : ts.Seconds >= 1 ? $"     {ts.Seconds,2}"
        : "       ";

    public static int TotalMS(this TimeSpan ts) => (int)ts.TotalMilliseconds;
    public static int ElapsedMS(this Stopwatch sw) => sw.Elapsed.TotalMS();
    public static void RestartG(this Stopwatch sw) => sw.Restart();

    public static string DTToStringFull(this DateTime dt) => dt.ToString("yyyy-MMdd HH:mm:ss.fff", CultureInfo.CurrentCulture);
    public static string DTToStringShort(this DateTime dt) => dt.ToString("yyyy-MMdd HH:mm:ss", CultureInfo.CurrentCulture);

    /// <summary>A universal time as clocks in Beijing show it; "NULL" when it was never set.</summary>
    public static string ToBJString(this DateTime dt, string format = "yyyy-MMdd HH:mm:ss.fff")
    {
        if (dt.Ticks == 0)
            return "NULL";
        Mini.ThrowIfFalse(dt.Kind == DateTimeKind.Utc, "ToBJString只支持UTC");
        return dt.AddHours(8).ToString(format, CultureInfo.CurrentCulture);
    }

    /// <summary>How long ago that was.</summary>
    public static string ToLife(this DateTime dt, bool includeMS = true) =>
        (DateTime.UtcNow - dt.ToUniversalTime()).FormatTimeSpanShort(includeMS);

    /// <inheritdoc cref="ToLife"/>
    public static string Age(this DateTime dt, bool includeMS = true) => dt.ToLife(includeMS);

    /// <summary>The whole text for developers, a compact one for players' logs; see <see cref="DebugFileInfo"/>.</summary>
    public static string ToStringG(this Exception ex)
    {
        if (DebugFileInfo.Has)
            return ex.ToString();
        var text = new StringBuilder($"{ex.GetType().GetSourceName()}: {ex.Message}");
        if (ex.InnerException is { } inner)
            text.Append(" ---> ").AppendLine(inner.ToStringG()).Append("--- End of inner exception stack trace ---");
        return text.AppendLine().Append(new StackTrace(ex, false).ToStringG()).ToString();
    }

    public static string ToStringG(this StackTrace st)
    {
        if (DebugFileInfo.Has)
            return st.ToString();
        try
        {
            var text = new StringBuilder();
            foreach (var frame in st.GetFrames())
            {
                if (frame.GetMethod() is not { } method)
                    continue;
                if (text.Length > 0)
                    text.AppendLine();
                method.FillSB(text, needRet: false);
            }
            return text.ToString();
        }
        catch (Exception)
        {
            return st.ToString();
        }
    }

    /// <inheritdoc cref="FillSB"/>
    public static string ToStringG(this MethodBase mi, bool needRet)
    {
        try
        {
            var text = new StringBuilder();
            mi.FillSB(text, needRet);
            return text.ToString();
        }
        catch (Exception)
        {
            return mi.ToString()!;
        }
    }

    /// <summary>Writes a method as in MyType.Load(string path, int mode):bool.</summary>
    public static void FillSB(this MethodBase method, StringBuilder stringBuilder, bool needRet)
    {
        if (method.DeclaringType is { } type)
            stringBuilder.Append(type.GetSourceName()).Append('.');
        stringBuilder.Append(method.Name);
        if (method.IsGenericMethod)
            stringBuilder.Append('<')
                .AppendJoin(", ", method.GetGenericArguments().Select(one => one.GetSourceName())).Append('>');
        var parameters = method.GetParameters()
            .Select(one => $"{one.ParameterType?.GetSourceName() ?? "<NA>"} {one.Name}");
        stringBuilder.Append('(').AppendJoin(", ", parameters).Append(')');
        if (needRet && method is MethodInfo info)
            stringBuilder.Append(':').Append(info.ReturnType.GetSourceName());
    }

    /// <summary>When the module was written that a type comes from.</summary>
    public static DateTime GetBuildTime(this Type t) => t.Assembly.Location.LastWriteTime();

    public static BuildInfo CurrentAssemblyInfo(this Type t)
    {
        var built = t.GetBuildTime();
        return new()
        {
            assemblyName = t.Assembly.Location.ShortName(),
            info = $"当前编译编译于：{built.ToLife()}前。\r\n具体时间：{built.ToString(CultureInfo.CurrentCulture)}",
        };
    }

    // Resources are stored in the module that a type comes from.

    /// <summary>Null when there is none of that name.</summary>
    public static Stream? OpenEmbededResource<T>(string resourceName) => typeof(T).Assembly.GetManifestResourceStream(resourceName);

    public static StreamReader OpenEmbededResourceAsSR<T>(string resourceName) => new(Resource(typeof(T), resourceName));

    public static string LoadEmbededResource<T>(string resourceName)
    {
        using var reader = OpenEmbededResourceAsSR<T>(resourceName);
        return reader.ReadToEnd();
    }

    public static string SaveEmbededResource(this Type t, string resourceName, string dstFile)
    {
        using var resource = Resource(t, resourceName);
        dstFile.ReplaceBy(file => resource.DumpTo(file));
        return dstFile;
    }

    private static Stream Resource(Type type, string name) =>
        type.Assembly.GetManifestResourceStream(name) ?? throw new MissingManifestResourceException(name);
}
