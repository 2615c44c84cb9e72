using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace KXFrameWork.SPojo;

/// <summary>
/// An object that takes members its class doesn't declare: texts, ints and floats under any key. Those that it does declare are
/// reached in the same way, by those who have only a key, such as scripts.
/// </summary>
public abstract class SaveablePojoDynamic(SPojoDomain? domain = null, bool noPersistent = false)
    : SaveablePojo(domain, noPersistent)
{
    // Each comes into being with its first member. The names are those in saved data.

    public SaveableStrDictionary? __ExtraStringMembers
    {
        get => GetPojoBasic<SaveableStrDictionary>(nameof(__ExtraStringMembers), sysProp: true);
        set => SavePojoInner(nameof(__ExtraStringMembers), value);
    }

    public SaveableNumberDictionary<int>? __ExtraIntMembers
    {
        get => GetPojoBasic<SaveableNumberDictionary<int>>(nameof(__ExtraIntMembers), sysProp: true);
        set => SavePojoInner(nameof(__ExtraIntMembers), value);
    }

    public SaveableNumberDictionary<float>? __ExtraFloatMembers
    {
        get => GetPojoBasic<SaveableNumberDictionary<float>>(nameof(__ExtraFloatMembers), sysProp: true);
        set => SavePojoInner(nameof(__ExtraFloatMembers), value);
    }

    /// <summary>A default is stored when there is no value yet.</summary>
    [return: NotNullIfNotNull(nameof(def))]
    public string? GetStringEx(string key, string? def) =>
        Declares<string>(key, "{0}.{1}#{2}不是String类型") ? GetStringBasic(key, def)
        : def is null && __ExtraStringMembers is null ? null
        : (__ExtraStringMembers ??= new(Domain)).Get(key, def);

    /// <param name="value">Null removes the member.</param>
    public void SetStringEx(string key, string? value)
    {
        if (Declares<string>(key, "{0}.{1}#{2}不是String类型"))
            SaveStringBasic(key, value);
        else if (value is not null || __ExtraStringMembers is not null)
            (__ExtraStringMembers ??= new(Domain))[key] = value;
    }

    /// <inheritdoc cref="GetStringEx"/>
    public int GetIntEx(string key, int def) =>
        Declares<int>(key, "{0}.{1}#{2}不是Int类型") ? GetSimple(key, def) : (__ExtraIntMembers ??= new(Domain)).Get(key, def);

    public void SetIntEx(string key, int value)
    {
        if (Declares<int>(key, "{0}.{1}#{2}不是Int类型"))
            SaveSimple(key, value);
        else
            (__ExtraIntMembers ??= new(Domain))[key] = value;
    }

    /// <inheritdoc cref="GetStringEx"/>
    public float GetFloatEx(string key, float def) =>
        Declares<float>(key, "{0}.{1}#{2}不是Float类型") ? GetSimple(key, def) : (__ExtraFloatMembers ??= new(Domain)).Get(key, def);

    public void SetFloatEx(string key, float value)
    {
        if (Declares<float>(key, "{0}.{1}#{2}不是Float类型"))
            SaveSimple(key, value);
        else
            (__ExtraFloatMembers ??= new(Domain))[key] = value;
    }

    public void IncIntEx(string key, int value) => SetIntEx(key, unchecked(GetIntEx(key, 0) + value));
    public void IncFloatEx(string key, float value) => SetFloatEx(key, GetFloatEx(key, 0) + value);

    // Kept as the texts "true" and "false".

    public bool GetBoolEx(string key, bool initValue) => GetStringEx(key, initValue ? "true" : "false") == "true";
    public void SetBoolEx(string key, bool value) => SetStringEx(key, value ? "true" : "false");

    /// <summary>The key has a value, declared or not.</summary>
    public bool HasEx(string key) =>
        Has(key)
        || __ExtraIntMembers is { } ints && ints.ContainsKey(key)
        || __ExtraFloatMembers is { } floats && floats.ContainsKey(key)
        || __ExtraStringMembers is { } strings && strings.ContainsKey(key);

    /// <summary>Removes the members of all types. A declared attribute loses its value on this side only.</summary>
    public void RemoveEx(string key)
    {
        if (IsDefined(key))
        {
            if (!IsInnerProp(key))
                SafeRemoveAttr(new(key, Types[key]), UpdateMode.Write);
            return;
        }
        __ExtraIntMembers?.Remove(key);
        __ExtraFloatMembers?.Remove(key);
        __ExtraStringMembers?.Remove(key);
    }

    /// <summary>Forgets what only the owner of the data may know.</summary>
    public void RemovePrivateAttrsDevOnly()
    {
        for (var i = 0; i < Types.Count; i++)
            if (Types[i].Private)
                SafeRemoveAttr(new(Types[i].AttrName, Types[i]), UpdateMode.Write);
    }

    /// <param name="type">"int", "float", "bool" or "string".</param>
    public void SetEx(string type, string key, string value)
    {
        switch (type)
        {
            case "int": SetIntEx(key, int.Parse(value, CultureInfo.InvariantCulture)); break;
            case "float": SetFloatEx(key, float.Parse(value, CultureInfo.InvariantCulture)); break;
            case "bool" or "string": SetStringEx(key, value); break;
            default: throw new Exception("不支持的类型[{0}]".f(type));
        }
    }

    /// <summary>"string", "int" or "float", and the value; both null when there is no such member.</summary>
    public (string? Type, string? Value) GetTypeValueEx(string key)
    {
        if (GetIntFloatStrAsString(key, out var value, out var type))
            return (type, value);
        if (__ExtraStringMembers.SafeTryGetValue(key, out var text))
            return ("string", text);
        if (__ExtraIntMembers.SafeTryGetValue(key, out var number))
            return ("int", SavedText.Of(number));
        return __ExtraFloatMembers.SafeTryGetValue(key, out var real) ? ("float", SavedText.Of(real)) : (null, null);
    }

    /// <param name="otherwise">Says that the declared attribute is of another type.</param>
    private bool Declares<T>(string key, string otherwise)
    {
        if (!IsDefined(key))
            return false;
        if (IsInnerProp(key))
            throw new AppCodeBugException("程序编写错误：{0}.{1}：属性名称不能以字母_开头".f(GetType(), key));
        return Types[key]!.Type == typeof(T) ? true : throw new Exception(otherwise.f(GetType(), key, Types[key]!.Type));
    }

    // Texts that are lists, with a separator between the items.

    /// <param name="array">One without items removes the member.</param>
    public void SetStringArrayEx(string key, IReadOnlyCollection<string>? array, char split) =>
        SetStringEx(key, array is { Count: > 0 } ? string.Join(split, array) : null);

    /// <summary>Null when there is no such member.</summary>
    public string[]? GetStringArrayEx(string key, char split) =>
        GetStringEx(key, null) is { Length: > 0 } text ? text.SplitNoGC(split) : null;

    /// <summary>Adds the items to a list, and makes one only if there are any.</summary>
    public List<string>? GetStringArrayEx(List<string>? list, string key, char split)
    {
        if (GetStringArrayEx(key, split) is { } items)
            (list ??= []).AddRange(items);
        return list;
    }

    /// <summary>In a list that the caller disposes of.</summary>
    public KXPooledListT<string> GetStringArrayExPL(string owner, string key, char split) =>
        GetStringEx(key, null) is { Length: > 0 } text ? text.SplitGPL(owner, split) : KXPooledList.CreateEmpty<string>(owner);

    /// <summary>Does nothing when the item is there.</summary>
    public void AddStringArrayItemEx(string key, string item, char split)
    {
        var text = GetStringEx(key, null);
        if (string.IsNullOrEmpty(text))
            SetStringEx(key, item);
        else if (!text.ContainsAsSub(split, item))
            SetStringEx(key, text + split + item);
    }

    /// <summary>Removes the item wherever it stands, and the member with the last one.</summary>
    public void RemoveStringArrayItemEx(string key, string item, char split)
    {
        if (GetStringArrayEx(key, split) is { } items && items.Contains(item))
            SetStringArrayEx(key, Array.FindAll(items, one => one != item), split);
    }

    // All that the object has under a key: first what its class declares, then ints, floats and texts.

    /// <summary>A key under which there are values of two types comes twice.</summary>
    [SPojoIgnore] public IEnumerable<string> KeysEx => KeyValuesEx.Select(static one => one.Key);

    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> KeyValuesEx => Members("int", "float", "string");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> IntKeyValuesEx => Members("int");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> FloatKeyValuesEx => Members("float");
    [SPojoIgnore] public IEnumerable<KeyValuePair<string, string>> StringKeyValuesEx => Members("string");

    private IEnumerable<KeyValuePair<string, string>> Members(params string[] types)
    {
        foreach (var (name, type, value) in EnumSimpleAttrsAsString())
            if (types.Contains(type))
                yield return KeyValuePair.Create(name, value);
        foreach (var type in types)
            foreach (var one in type switch
            {
                "int" => Texts(__ExtraIntMembers),
                "float" => Texts(__ExtraFloatMembers),
                _ => Texts(__ExtraStringMembers),
            })
                yield return one;
    }

    private static IEnumerable<KeyValuePair<string, string>> Texts<T>(AbstractSaveableDictionary<T>? members) =>
        members?.Select(static one => KeyValuePair.Create(one.Key, SavedText.Of(one.Value!))) ?? [];
}
