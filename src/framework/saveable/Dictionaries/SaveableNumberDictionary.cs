namespace KXFrameWork.SPojo;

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
