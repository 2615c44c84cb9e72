namespace KXFrameWork.SPojo;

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
