namespace KXFrameWork.SPojo;

/// <summary>Texts that are lists, with a separator between the items.</summary>
public abstract partial class SaveablePojoDynamic
{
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
}
