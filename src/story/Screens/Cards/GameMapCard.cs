namespace Scripts.GameMap;

/// <summary>A card that the player carries in a chapter.</summary>
public sealed record GameMapCard(GameMapCard.CardType Type, string Name, int Level, int Cost, int Hp, int MaxHp)
{
    public enum CardType
    {
        Role = 0,
        Function = 1,
    }
}
