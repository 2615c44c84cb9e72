using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

/// <summary>The base of the game's own classes: each property reads and writes the attribute of its name.</summary>
public abstract class SaveablePojo : Saveable
{
    protected SaveablePojo(SPojoDomain? domain = null, bool noPersistent = false)
        : base(domain, noPersistent, arrayBased: !SPojoConfig.DisableArrayBased) { }

    /// <summary>The class of an object that belongs to a family.</summary>
    public string? __SPojo_Type
    {
        get => GetStringBasic(Type_NAME_STR, sysInternal: true);
        private set => SaveStringBasic(Type_NAME_STR, value, sysInternal: true);
    }

    /// <summary>An attribute is known by its name.</summary>
    public static string Name2ID(string name) => name;

    protected override void OnDomainSetInner()
    {
        if (this is ISaveAsFamily)
            __SPojo_Type = ToStringCached(GetType());
    }

    protected T Get<T>(string name, T defaultValue = default) where T : struct => GetSimple(name, defaultValue);
    protected void Save<T>(string name, T value) where T : struct => SaveSimple(name, value);
    protected void Set<T>(string name, T value) where T : struct => SaveSimple(name, value);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    protected string? Get(string name, string? defaultValue) => GetStringBasic(name, defaultValue);
    protected void Save(string name, string? value) => SaveStringBasic(name, value);
    protected void Set(string name, string? value) => SaveStringBasic(name, value);

    /// <summary>A local time is the same moment wherever it is read.</summary>
    protected DateTime GetDT(string name, DateTime defaultValue = default) =>
        DateTime.FromBinary(Get(name, defaultValue.ToBinary()));

    protected void SaveDT(string name, DateTime value) => Save(name, value.ToBinary());
    protected void SetDT(string name, DateTime value) => SaveDT(name, value);

    // Properties that are read all the time keep the value in a field of theirs, too. Whoever has such a field empties it in
    // ClearCache, or it misses what an update brings.

    protected T GetEx<T>(string name, ref AttrCache<T> cache, T defaultValue = default) where T : struct =>
        cache.Valid ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx<T>(string name, T value, ref AttrCache<T> cache) where T : struct
    {
        Save(name, value);
        cache.Set(value);
    }

    /// <summary>For classes that have such a field from earlier on. New ones take an <see cref="AttrCache{T}"/>.</summary>
    protected T GetExDONOTUSE<T>(string name, ref T? cache, T defaultValue = default) where T : struct =>
        cache is { } known && !SPojoConfig.DisableCache ? known : (cache = Get(name, defaultValue)).Value;

    /// <inheritdoc cref="GetExDONOTUSE"/>
    protected void SetExDONOTUSE<T>(string name, T value, ref T? cache) where T : struct
    {
        Save(name, value);
        cache = value;
    }

    protected string? GetEx(string name, ref AttrCache<string?> cache, string? defaultValue) =>
        cache.Valid ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx(string name, string? value, ref AttrCache<string?> cache)
    {
        Save(name, value);
        cache.Set(value);
    }

    protected T? GetPojoEx<T>(string name, ref AttrCache<T?> cache, T? defaultValue = null) where T : Saveable =>
        cache.Valid ? cache.Value : cache.Set(GetPojo(name, defaultValue));

    protected void SetPojoEx<T>(string name, T? value, ref AttrCache<T?> cache) where T : Saveable
    {
        SavePojo(name, value);
        cache.Set(value);
    }

    protected T GetPojoAutoCreateEx<T>(string name, ref T? cache) where T : Saveable =>
        cache is not null && !SPojoConfig.DisableCache ? cache : cache = GetPojoAutoCreate<T>(name);

    protected void SetPojoAutoCreateEx<T>(string name, T? value, ref T? cache) where T : Saveable
    {
        SavePojo(name, value);
        cache = value;
    }

    // A list stays the same object through all updates, until the attribute is removed.

    protected SList<T> GetNumListEx<T>(string name, ref SList<T>? cache) where T : struct =>
        Cached(cache) ?? (cache = GetNumList<T>(name));

    protected SList<T> GetPojoListEx<T>(string name, ref SList<T>? cache) where T : Saveable =>
        Cached(cache) ?? (cache = GetList<T>(name));

    protected SList<string> GetStringListEx(string name, ref SList<string>? cache) =>
        Cached(cache) ?? (cache = GetStringList(name));

    protected void SetNumListEx<T>(string name, SList<T>? list, ref SList<T>? cache) where T : struct
    {
        if (SaveNumList(name, list))
            cache = list;
    }

    protected void SetPojoListEx<T>(string name, SList<T>? list, ref SList<T>? cache) where T : Saveable
    {
        SaveList(name, list);
        cache = list;
    }

    protected void SetStringListEx(string name, SList<string>? list, ref SList<string>? cache)
    {
        SaveStringList(name, list);
        cache = list;
    }

    private SList<T>? Cached<T>(SList<T>? cache)
    {
        if (cache is null || SPojoConfig.DisableCache || !cache.IsKeptBy(this))
            return null;
        if (SPojoConfig.EnableGetListAsChanged)
            cache.ForceChanged();
        return cache;
    }

    // As AttrCache, for classes that have such fields from earlier on.

    protected int GetEx(string name, ref IntCache cache, int defaultValue = 0) =>
        cache.HasValue && !SPojoConfig.DisableCache ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx(string name, int value, ref IntCache cache)
    {
        Save(name, value);
        cache.Set(value);
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    protected string? GetEx(string name, ref StringCache cache, string? defaultValue) =>
        cache.HasValue && !SPojoConfig.DisableCache ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx(string name, string? value, ref StringCache cache)
    {
        Save(name, value);
        cache.Set(value);
    }

    public struct IntCache
    {
        public int Value { get; private set; }
        public bool HasValue { get; private set; }

        public int Set(int v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }

    public struct StringCache
    {
        public string? Value { get; private set; }
        public bool HasValue { get; private set; }

        public string? Set(string? v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }
}
