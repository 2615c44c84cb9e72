namespace KXFrameWork.SPojo;

/// <summary>The two parts of a save name.</summary>
public readonly record struct TypeIdPair(string Type, int Id)
{
    public bool EqualsG(TypeIdPair b) => this == b;
}
