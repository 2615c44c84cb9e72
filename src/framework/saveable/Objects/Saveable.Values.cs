using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace KXFrameWork.SPojo;

/// <summary>
/// Numbers, structs and texts by name, for the properties of derived classes. Reading an attribute that has no value stores
/// the default, so that both sides know it. Writing the same value again is no change.
/// </summary>
public abstract partial class Saveable
{
    private const string BadRead = "程序编写错误：{0}.Get<{1}>({2})：属性名称不能以字母开头";
    private const string BadWrite = "程序编写错误：{0}.Get<{1}>({2})：属性名称不能以字母_开头";

    // How busy the program's objects are. Threads that count at once may lose some.

    /// <summary>Numbers and structs that were read; comparing one with what is about to replace it counts, too.</summary>
    public static ulong IntGetCount { get; set; }

    /// <summary>Numbers and structs that were stored.</summary>
    public static ulong IntSetCount { get; set; }

    /// <summary>Texts that were read, or compared with what is about to replace them.</summary>
    public static ulong StringGetCount { get; set; }

    /// <summary>Texts that were stored.</summary>
    public static ulong StringSetCount { get; set; }

    protected T GetSimple<T>(string attr, T defaultValue = default) where T : struct =>
        Supported<T>(attr, IsNumberType(typeof(T))) && !Refused(attr, BadRead, typeof(T))
            ? GetStruct(Find(attr), defaultValue)
            : defaultValue;

    protected void SaveSimple<T>(string attr, T value) where T : struct
    {
        if (Supported<T>(attr, IsNumberType(typeof(T))) && !Refused(attr, BadWrite, typeof(T)))
            SaveStruct(Find(attr), value);
    }

    /// <summary>For a struct that <see cref="SPojoConfig.UserTypeConverters"/> knows.</summary>
    protected T GetUD<T>(string attr, T defaultValue = default) where T : struct =>
        Supported<T>(attr, SPojoConfig.UserTypeConverters.ContainsKey(typeof(T))) && !Refused(attr, BadRead, typeof(T))
            ? GetStruct(Find(attr), defaultValue)
            : defaultValue;

    /// <inheritdoc cref="GetUD"/>
    protected void SaveUD<T>(string attr, T value) where T : struct
    {
        if (Supported<T>(attr, SPojoConfig.UserTypeConverters.ContainsKey(typeof(T))) && !Refused(attr, BadWrite, typeof(T)))
            SaveStruct(Find(attr), value);
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    protected string? GetStringBasic(string attr, string? defaultValue = null, bool sysInternal = false)
    {
        if (!sysInternal && Refused(attr, "程序编写错误：{0}.Get({1})：属性名称不能以字母_开头。"))
            return defaultValue;
        var found = Find(attr);
        if (Read(found) is { } stored)
        {
            StringGetCount++;
            return SavedText.Of(stored);
        }
        if (defaultValue is not null)
            PutDefault(found, defaultValue, sysInternal);
        return defaultValue;
    }

    /// <param name="value">Null removes the attribute.</param>
    protected void SaveStringBasic(string attr, string? value, bool sysInternal = false)
    {
        if (!sysInternal && Refused(attr, "程序编写错误：{0}.Save({1})：属性名称不能以字母_开头"))
            return;
        StringGetCount++;
        var found = Find(attr);
        if (value is null)
        {
            Drop(found);
            return;
        }
        if (Read(found) is { } stored && SavedText.Of(stored) == value)
            return;
        Put(found, value, sysInternal);
        StringSetCount++;
    }

    protected void RemoveAttr(string attr)
    {
        if (SafeFind(attr) is { } found)
            Drop(found);
    }

    /// <summary>A stored number as another one: the nearest whole number, ties to even.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static T AsNumber<T>(object? stored) where T : struct =>
        stored is T same ? same : stored is null ? default : Mini.SmartConvert<T>(stored);

    private T GetStruct<T>(in Attr attr, T defaultValue) where T : struct
    {
        if (Read(attr) is { } stored)
        {
            IntGetCount++;
            return AsNumber<T>(stored);
        }
        PutDefault(attr, Boxed(defaultValue));
        IntSetCount++;
        return defaultValue;
    }

    private void SaveStruct<T>(in Attr attr, T value) where T : struct
    {
        if (Read(attr) is { } stored)
        {
            IntGetCount++;
            if (Mini.SmartEquals(AsNumber<T>(stored), value))
                return;
        }
        Put(attr, Boxed(value));
        IntSetCount++;
    }

    private static object Boxed<T>(T value) where T : struct => typeof(T) == typeof(int) ? ((int)(object)value).ToBoxG() : value;

    private bool Supported<T>(string attr, bool supported)
    {
        if (supported || SPojoConfig.DisableAppNumberTypeCheck)
            return true;
        KXUtils.LogError("程序编写错误：{0}.Get<{1}>({2})：不支持的类型。", GetType(), typeof(T), attr);
        return false;
    }

    /// <param name="text">Says so, with the class, then the type if there is one, then the name.</param>
    private bool Refused(string attr, string text, Type? type = null)
    {
        if (!IsInnerProp(attr))
            return false;
        KXUtils.LogError(text, type is null ? [GetType(), attr] : [GetType(), type, attr]);
        return true;
    }
}
