namespace QinglanValley;

/// <summary>The two halves of a formation.</summary>
public enum CardType
{
    Role = 0,
    Skill = 1,
}
