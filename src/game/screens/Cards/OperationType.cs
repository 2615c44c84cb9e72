namespace QinglanValley;

/// <summary>What a player does to a formation with one card.</summary>
public enum OperationType
{
    Add = 0,
    Remove = 1,
}
