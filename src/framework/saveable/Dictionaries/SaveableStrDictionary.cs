namespace KXFrameWork.SPojo;

/// <summary>Texts by name; a text that is null removes its entry.</summary>
public sealed class SaveableStrDictionary(SPojoDomain? domain = null) : AbstractSaveableDictionary<string?>(domain)
{
    public override string? Get(string attr) => GetStringBasic(attr);
    public override string? Get(string attr, string? defaultValue) => GetStringBasic(attr, defaultValue);
    public override void Add(string attr, string? v) => SaveStringBasic(attr, v);
    public List<KeyValuePair<string, string?>> GetItemsAsString() => GetItems();
    protected internal override string LoadFromStored(object stored) => SavedText.Of(stored);
}
