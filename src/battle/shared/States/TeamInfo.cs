namespace K7;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class TeamInfo : IBattleInfo
{
    public int Id;
    public bool IsAI;
    public int Nuqi;
    public int Soul;
    public int MaxSoul;
    public Vector2 BasePos;

    /// <summary>The card that the player is aiming with.</summary>
    public int SelCardId;
    public string? SelCardKey;

    public int[]? Roles;
    public int[]? HandPile;
    public int[]? DartPile;

    /// <summary>While the hand is full.</summary>
    public int NextDrawCard;
}
