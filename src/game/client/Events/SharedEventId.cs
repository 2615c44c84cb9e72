namespace RV58.Shared.ServerShared.Event;

/// <summary>Events that battles raise.</summary>
public static class SharedEventId
{
    /// <summary><c>string</c>: the key of the battle field. <c>BattleInstance</c>: the battle.</summary>
    public static readonly int BattlePVEStart = StringId.StringToHash("BattlePVEStart");
}
