namespace MLib;

public static partial class OtherExts
{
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
}
