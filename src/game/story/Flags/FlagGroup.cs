namespace Scripts.GameMap;

public sealed class FlagGroup
{
    public string Group = "";
    public List<string> Flags = [];

    /// <summary>For authors: a flag is there twice.</summary>
    public bool bHasDuplicate;

    public void JudgeDuplicate() => bHasDuplicate = BoundNames.HasTwice(Flags);
}
