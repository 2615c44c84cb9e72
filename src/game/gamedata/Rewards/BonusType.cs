namespace RV58.Server.Shared;

/// <summary>What a reward is.</summary>
public enum BonusType
{
    Equip = 1,
    SynchroOrb = 2,
    Gold = 3,
    Money = 4,
    Card = 5,
    Item = 6,
    OtherCurrency = 7,
}
