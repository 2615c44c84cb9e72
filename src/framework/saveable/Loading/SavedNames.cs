namespace KXFrameWork.SPojo;

/// <summary>The names of the attributes in a record. Records that have the same ones share this, and what the names mean.</summary>
internal sealed class SavedNames(string[] names)
{
    private AttrTypeTable? owner;
    private AttrTypeEx?[] types = [];

    public int Count => names.Length;
    public string this[int i] => names[i];
    public int IndexOf(string name) => Array.IndexOf(names, name);

    /// <summary>The attribute of a class that a name means; null when the class has none of that name.</summary>
    public AttrTypeEx? TypeOf(AttrTypeTable table, int i)
    {
        if (table != owner)
            (owner, types) = (table, TypesOf(table));
        return types[i];
    }

    private AttrTypeEx?[] TypesOf(AttrTypeTable table) => Array.ConvertAll(names, name => table[name] ?? table.Free);
}
