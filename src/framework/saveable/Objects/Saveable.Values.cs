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

    private static readonly IKXLogger traceLogger = KXLogManager.GetLogger("SPojoDbg");

    private HashSet<string>? traced;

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

    /// <summary>An attribute's value in a field of its object.</summary>
    public struct AttrCache<T>
    {
        public T Value { get; private set; }
        public bool HasValue { get; private set; }

        internal readonly bool Valid => HasValue && !SPojoConfig.DisableCache;

        public T Set(T v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }

    // Attributes as text, for tools that know nothing of the class. They show texts, ints and floats.

    /// <summary>The attribute is declared by the class. A name that is the library's own is logged, and counts as declared.</summary>
    protected bool IsDefined(string attr) =>
        Refused(attr, "程序编写错误：{0}.IsDefined({1})：属性名称不能以字母_开头") || Types[attr] is not null;

    /// <returns>False when the class declares no such attribute.</returns>
    /// <param name="data">Null while there is no value.</param>
    /// <param name="type">"string", "int" or "float".</param>
    public bool GetIntFloatStrAsString(string attr, out string? data, out string? type)
    {
        (data, type) = (null, null);
        if (Refused(attr, "程序编写错误：{0}.GetAsString({1})：属性名称不能以字母_开头"))
            return true;
        if (Types[attr] is not { } declared)
            return false;
        type = declared.TypeString
            ?? throw new Exception("App程序编写错误: SPojo.GetAsString {0}.{1}的类型{2}不支持".f(GetType(), attr, declared.Type));
        data = Read(new(attr, declared)) is { } stored ? SavedText.Of(stored) : null;
        return true;
    }

    /// <summary>The declared attributes that have a value.</summary>
    public IEnumerable<(string Name, string Type, string Value)> EnumSimpleAttrsAsString()
    {
        for (var i = 0; i < Types.Count; i++)
            if (Types[i] is { TypeString: { } text } type && Read(new(type.AttrName, type)) is { } stored)
                yield return (type.AttrName, text, SavedText.Of(stored));
    }

    /// <summary>Names of the declared attributes that have a value.</summary>
    public IEnumerable<string> EnumSimpleAttrNames() => EnumSimpleAttrsAsString().Select(static one => one.Name);

    // What the application changed since the last submit.

    public bool AnyChanges() => Attributes.AnyChanged;

    /// <summary>An object that can be reached from here, or this one, has changes.</summary>
    public bool AnyChangesInFamily() => EnumAllSaveables(ignoreNoPersistent: true).Any(static one => one.AnyChanges());

    /// <summary>Logs each value that the application writes to the attribute from now on.</summary>
    public void TraceAttr(string attr)
    {
        (traced ??= new(StringComparer.Ordinal)).Add(attr);
        traceLogger.Debug(DumpAttrIfSafe(attr));
    }

    public void NoTraceAttr(string attr) => traced?.Remove(attr);

    /// <summary>
    /// Removes all attributes that this side may write; the next submit says so. Left is what the object is: its id and its class.
    /// </summary>
    public virtual void Clear()
    {
        var attrs = new List<Attr>();
        foreach (var (attr, _) in Attributes)
            if (attr.Index != 0 && attr.Name != Type_NAME_STR && SPojoRights.MayWrite(Domain, Types, attr))
                attrs.Add(attr);
        foreach (var attr in attrs)
        {
            Attributes[attr] = null;
            SetChanged(attr);
        }
    }

    internal void SetChanged(in Attr attr)
    {
        if (!IsNoPersistent && !Domain.DisableSubmit)
            Attributes.SetChanged(attr, true);
    }

    /// <summary>The application writes.</summary>
    private void Put(in Attr attr, object value, bool sysInternal = false)
    {
        SaveMemberToData(attr, value, UpdateMode.Write, sysInternal);
        if (Traced(attr.Name))
            traceLogger.Debug("{0} = {1}", attr.Name, value);
        SetChanged(attr);
    }

    /// <summary>The application looked at what nobody has written yet. Whoever may not write it keeps the default for himself.</summary>
    private void PutDefault(in Attr attr, object value, bool sysInternal = false)
    {
        if (sysInternal || SPojoRights.MayWrite(Domain, Types, attr))
            Put(attr, value, sysInternal);
        else
            SaveMemberToData(attr, value, UpdateMode.Write, sysInternal: true);
    }

    /// <summary>The application removes.</summary>
    private void Drop(in Attr attr)
    {
        if (Read(attr) is not null && SafeRemoveAttr(attr, UpdateMode.Write))
            SetChanged(attr);
    }
}
