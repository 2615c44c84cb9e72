using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

/// <summary>An object whose attributes are the entries of a dictionary. The library's own attributes are no entries.</summary>
public abstract class SaveableDictionary(SPojoDomain? domain) : Saveable(domain, noPersistent: false, arrayBased: false)
{
    [SPojoIgnore] public int Count => Keys.Count();

    public IEnumerable<string> Keys
    {
        get
        {
            foreach (var (attr, _) in Attributes)
                if (!IsInnerProp(attr.Name))
                    yield return attr.Name;
        }
    }

    public bool ContainsKey(string attr) => Has(attr);

    /// <returns>True, whether or not there was such an entry.</returns>
    public bool Remove(string key)
    {
        if (IsInnerProp(key))
            KXUtils.LogError("程序编写错误：{0}.Remove({1})：属性名称不能以字母_开头", GetType(), key);
        else
            RemoveAttr(key);
        return true;
    }
}

/// <typeparam name="T">A number, a text or a saveable class.</typeparam>
/// <inheritdoc/>
public abstract class AbstractSaveableDictionary<T>(SPojoDomain? domain)
    : SaveableDictionary(domain), IEnumerable<KeyValuePair<string, T>>
{
    public T this[string key]
    {
        get => Get(key);
        set => Add(key, value);
    }

    public abstract T Get(string attr);

    /// <summary>Stores the default when there is no such entry.</summary>
    public abstract T Get(string attr, T defaultValue);

    /// <summary>Adds or replaces an entry.</summary>
    public abstract void Add(string attr, T v);

    /// <summary>Never stores anything, other than the indexer.</summary>
    public bool TryGetValue(string attr, [MaybeNullWhen(false)] out T t)
    {
        var stored = Attributes[new(attr, Types[attr])];
        t = stored is null ? default : LoadFromStored(stored);
        return stored is not null;
    }

    public List<KeyValuePair<string, T>> GetItems()
    {
        var items = new List<KeyValuePair<string, T>>();
        foreach (var item in this)
            items.Add(item);
        return items;
    }

    public List<KeyValuePair<string, object?>> GetItemsAsObject() =>
        GetItems().ConvertAll(static one => KeyValuePair.Create(one.Key, (object?)one.Value));

    /// <summary>Nothing is allocated for a loop.</summary>
    public SaveableDictStructEnum<T> GetEnumerator() => new(this);

    /// <inheritdoc cref="GetEnumerator"/>
    [SPojoIgnore] public SaveableDictStructEnum<T> StructEnum => new(this);
    [SPojoIgnore] public override Type ValueTypeIfDict => typeof(T);

    IEnumerator<KeyValuePair<string, T>> IEnumerable<KeyValuePair<string, T>>.GetEnumerator() => GetItems().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetItems().GetEnumerator();

    protected internal abstract T LoadFromStored(object stored);
}

/// <summary>Texts by name; a text that is null removes its entry.</summary>
public sealed class SaveableStrDictionary(SPojoDomain? domain = null) : AbstractSaveableDictionary<string?>(domain)
{
    public override string? Get(string attr) => GetStringBasic(attr);
    public override string? Get(string attr, string? defaultValue) => GetStringBasic(attr, defaultValue);
    public override void Add(string attr, string? v) => SaveStringBasic(attr, v);
    public List<KeyValuePair<string, string?>> GetItemsAsString() => GetItems();
    protected internal override string LoadFromStored(object stored) => SavedText.Of(stored);
}

/// <summary>Objects of the same domain by name; null removes an entry.</summary>
public sealed class SaveableBeanDictionary<T>(SPojoDomain? domain = null) : AbstractSaveableDictionary<T?>(domain) where T : Saveable
{
    public override T? Get(string attr) => GetPojo<T>(attr);
    public override T? Get(string attr, T? defaultValue) => GetPojo(attr, defaultValue);
    public override void Add(string attr, T? v) => SavePojo(attr, v);
    public List<KeyValuePair<string, T?>> GetItemsAsT() => GetItems();
    public List<KeyValuePair<string, Saveable?>> GetItemsAsSaveable() => GetItems().ConvertAll(static one => KeyValuePair.Create(one.Key, (Saveable?)one.Value));
    protected internal override T? LoadFromStored(object stored) => stored as T;
}

/// <summary>Numbers by name. Asking for one that isn't there stores 0.</summary>
/// <typeparam name="T">int, long, float or double.</typeparam>
public class SaveableNumberDictionary<T> : AbstractSaveableDictionary<T> where T : struct
{
    public SaveableNumberDictionary(SPojoDomain? domain = null) : base(domain)
    {
        if (!IsNumberType(typeof(T)))
            KXUtils.LogError("程序编写错误：SaveableDictionary<{0}>：不支持的类型。", typeof(T));
    }

    public override T Get(string attr) => GetSimple<T>(attr);
    public override T Get(string attr, T defaultValue) => GetSimple(attr, defaultValue);
    public override void Add(string attr, T v) => SaveSimple(attr, v);

    /// <summary>Stores what the other side knows as well, so it is no change.</summary>
    internal void Keep(string attr, T v) => Attributes[new(attr, Types[attr] ?? Types.Free)] = v;

    /// <summary>The entries as numbers of another type: the nearest whole number, ties to even.</summary>
    public List<KeyValuePair<string, TOther>> GetItemsAs<TOther>() where TOther : struct =>
        GetItems().ConvertAll(static one => KeyValuePair.Create(one.Key, AsNumber<TOther>(one.Value)));

    /// <inheritdoc cref="AbstractSaveableDictionary{T}.GetEnumerator"/>
    [SPojoIgnore] public SaveableDictStructEnum<T> NumStructEnum => new(this);

    public List<KeyValuePair<string, T>> GetItemsAsNumber() => GetItems();
    public List<KeyValuePair<string, int>> GetItemsAsInt() => GetItemsAs<int>();
    public List<KeyValuePair<string, long>> GetItemsAsLong() => GetItemsAs<long>();
    public List<KeyValuePair<string, float>> GetItemsAsFloat() => GetItemsAs<float>();
    public List<KeyValuePair<string, double>> GetItemsAsDouble() => GetItemsAs<double>();

    protected internal override T LoadFromStored(object stored) => AsNumber<T>(stored);
}

/// <inheritdoc/>
public sealed class SaveableIntDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<int>(domain);

/// <inheritdoc/>
public sealed class SaveableLongDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<long>(domain);

/// <inheritdoc/>
public sealed class SaveableFloatDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<float>(domain);

/// <inheritdoc/>
public sealed class SaveableDoubleDictionary(SPojoDomain? domain = null) : SaveableNumberDictionary<double>(domain);

/// <summary>The entries of a dictionary. Nothing is allocated for a loop.</summary>
public struct SaveableDictStructEnum<T>
{
    private readonly AbstractSaveableDictionary<T> entries;
    private StoredAttrs attrs;

    internal SaveableDictStructEnum(AbstractSaveableDictionary<T> entries)
    {
        this.entries = entries;
        attrs = entries.Attributes.GetEnumerator();
    }

    public readonly KeyValuePair<string, T> Current =>
        new(attrs.Current.Attr.Name, entries.LoadFromStored(attrs.Current.Value));

    public readonly SaveableDictStructEnum<T> GetEnumerator() => this;

    /// <summary>The rest of the entries. It goes on from where it was.</summary>
    public readonly List<KeyValuePair<string, T>> ToListDevOnly()
    {
        var rest = new List<KeyValuePair<string, T>>();
        foreach (var one in this)
            rest.Add(one);
        return rest;
    }

    public bool MoveNext()
    {
        while (attrs.MoveNext())
            if (!Saveable.IsInnerProp(attrs.Current.Attr.Name))
                return true;
        return false;
    }
}

/// <summary>Between saveable dictionaries and plain ones.</summary>
public static class AbstractSaveableDictionaryExts
{
    public static SaveableStrDictionary ToSaveable(this IReadOnlyDictionary<string, string?> source, SPojoDomain domain) =>
        new SaveableStrDictionary(domain).Fill(source);

    public static SaveableBeanDictionary<T> ToSaveable<T>(this IReadOnlyDictionary<string, T?> source, SPojoDomain domain)
        where T : Saveable => new SaveableBeanDictionary<T>(domain).Fill(source);

    /// <summary>Takes over all entries of a plain dictionary and returns the saveable one.</summary>
    public static TDict Fill<TDict, T>(this TDict sd, IEnumerable<KeyValuePair<string, T>> source) where TDict : AbstractSaveableDictionary<T>
    {
        foreach (var (key, value) in source)
            sd.Add(key, value);
        return sd;
    }

    public static Dictionary<string, T> ToDict<T>(this AbstractSaveableDictionary<T> sd) => new(sd);

    /// <summary>For a dictionary that may be missing.</summary>
    public static bool SafeTryGetValue<T>(this AbstractSaveableDictionary<T>? THIS, string attr, [MaybeNullWhen(false)] out T t)
    {
        t = default;
        return THIS is not null && THIS.TryGetValue(attr, out t);
    }

    /// <summary>Whether the same names stand for objects with the same ids.</summary>
    public static bool EqualsGById<TV>(this Dictionary<string, TV?>? dic1, Dictionary<string, TV?>? dic2) where TV : Saveable =>
        dic1.EqualsG(dic2, static (a, b) => Comparer<int?>.Default.Compare(a?.Id(), b?.Id()));
}

/// <summary>As <see cref="AbstractSaveableDictionaryExts"/>, for numbers: a class can't have both forms under one name.</summary>
public static class AbstractSaveableDictionaryExts2
{
    public static SaveableNumberDictionary<T> ToSaveable<T>(this IReadOnlyDictionary<string, T> source, SPojoDomain domain)
        where T : struct => new SaveableNumberDictionary<T>(domain).Fill(source);
}
