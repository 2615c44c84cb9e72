using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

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
