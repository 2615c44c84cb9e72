using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace KXFrameWork.SPojo;

/// <summary>
/// Numbers, structs and texts by name, for the properties of derived classes. Reading an attribute that has no value stores
/// the default, so that both sides know it. Writing the same value again is no change.
/// </summary>
public abstract partial class Saveable
{
    protected T GetSimple<T>(string attr, T defaultValue = default) where T : struct =>
        Usable<T>(attr, "Get", IsNumberType(typeof(T))) ? GetStruct(Find(attr), defaultValue) : defaultValue;

    protected void SaveSimple<T>(string attr, T value) where T : struct
    {
        if (Usable<T>(attr, "Get", IsNumberType(typeof(T))))
            SaveStruct(Find(attr), value);
    }

    /// <summary>For a struct that <see cref="SPojoConfig.UserTypeConverters"/> knows.</summary>
    protected T GetUD<T>(string attr, T defaultValue = default) where T : struct =>
        Usable<T>(attr, "Get", SPojoConfig.UserTypeConverters.ContainsKey(typeof(T)))
            ? GetStruct(Find(attr), defaultValue)
            : defaultValue;

    /// <inheritdoc cref="GetUD"/>
    protected void SaveUD<T>(string attr, T value) where T : struct
    {
        if (Usable<T>(attr, "Get", SPojoConfig.UserTypeConverters.ContainsKey(typeof(T))))
            SaveStruct(Find(attr), value);
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    protected string? GetStringBasic(string attr, string? defaultValue = null, bool sysInternal = false)
    {
        if (!sysInternal && Refused(attr, "Get"))
            return defaultValue;
        var found = Find(attr);
        if (Read(found) is { } stored)
            return SavedText.Of(stored);
        if (defaultValue is not null)
            Put(found, defaultValue, sysInternal);
        return defaultValue;
    }

    /// <param name="value">Null removes the attribute.</param>
    protected void SaveStringBasic(string attr, string? value, bool sysInternal = false)
    {
        if (!sysInternal && Refused(attr, "Save"))
            return;
        var found = Find(attr);
        if (value is null)
            Drop(found);
        else if (Read(found) is not { } stored || SavedText.Of(stored) != value)
            Put(found, value, sysInternal);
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
            return AsNumber<T>(stored);
        Put(attr, defaultValue);
        return defaultValue;
    }

    private void SaveStruct<T>(in Attr attr, T value) where T : struct
    {
        if (Read(attr) is not { } stored || !Mini.SmartEquals(AsNumber<T>(stored), value))
            Put(attr, typeof(T) == typeof(int) ? ((int)(object)value).ToBoxG() : value);
    }

    private bool Usable<T>(string attr, string call, bool supported)
    {
        if (!supported)
            KXUtils.LogError("程序编写错误：{0}.{1}<{2}>({3})：不支持的类型。", GetType(), call, typeof(T), attr);
        return supported && !Refused(attr, call, typeof(T));
    }

    private bool Refused(string attr, string call, Type? type = null)
    {
        if (!IsInnerProp(attr))
            return false;
        KXUtils.LogError("程序编写错误：{0}.{1}({2})：属性名称不能以字母_开头",
            GetType(), type is null ? call : "{0}<{1}>".f(call, type), attr);
        return true;
    }
}
