namespace KXFrameWork.SPojo;

/// <summary>An attribute of an object, with its type; a free one of an object that isn't a dictionary has none.</summary>
internal readonly struct Attr(string name, AttrTypeEx? type)
{
    public string Name => name;
    public AttrTypeEx? Type => type;
    public int Index => type?.Index ?? -1;
    public bool Declared => Index >= 0;
}
