using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace KXFrameWork.SPojo;

/// <summary>Turns a struct into text and back.</summary>
public interface IUserTypeConverter
{
    /// <summary>The boxed struct; throws when the text is none.</summary>
    object Load(ReadOnlySpan<char> str);

    string SaveSimple(object obj);
}

/// <summary>For structs that are nothing but some numbers: "1.5,-2,0.25".</summary>
/// <typeparam name="TPart">The type of all its fields.</typeparam>
public sealed class PartsConverter<T, TPart> : IUserTypeConverter
    where T : unmanaged where TPart : unmanaged, INumber<TPart>
{
    private static readonly NumberStyles style = typeof(TPart) == typeof(int) ? NumberStyles.Integer : NumberStyles.Float;
    private static readonly CultureInfo culture = CultureInfo.InvariantCulture;

    /// <summary>What errors call the type when there are too few numbers.</summary>
    public string WrongCountName { get; init; } = typeof(T).Name;

    /// <summary>What errors call the type when one is no number.</summary>
    public string BadPartName { get; init; } = typeof(T).Name;

    /// <summary>Blanks around a number don't matter, nor does what comes after the last.</summary>
    public object Load(ReadOnlySpan<char> str)
    {
        T value = default;
        var parts = MemoryMarshal.Cast<T, TPart>(new Span<T>(ref value));
        var read = 0;
        foreach (var range in str.Split(','))
        {
            if (read == parts.Length)
                break;
            if (!TPart.TryParse(str[range], style, culture, out parts[read++]))
                throw Refused(str, BadPartName);
        }
        return read == parts.Length ? value : throw Refused(str, WrongCountName);
    }

    public string SaveSimple(object obj)
    {
        if (obj is not T value)
            throw new Exception("MW程序编写错误：{0} 不是 {1}".f(obj.GetType(), typeof(T).Name));
        var parts = MemoryMarshal.Cast<T, TPart>(new ReadOnlySpan<T>(in value));
        var text = new string[parts.Length];
        for (var i = 0; i < text.Length; i++)
            text[i] = parts[i].ToString(null, culture);
        return string.Join(',', text);
    }

    private static FormatException Refused(ReadOnlySpan<char> text, string name) => new($"无法加载为{name}[{text}]");
}

public static class VectorEx
{
    /// <summary>A vector, rotation or colour as it stands in saved data.</summary>
    public static string SaveAsSPojoMember<T>(this T v) where T : unmanaged => SPojoConfig.UserTypeConverters[typeof(T)].SaveSimple(v);
}
