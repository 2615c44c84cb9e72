namespace K7.BattleSystem.ServerShared;

/// <summary>A skill card that a side brings along.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientCardInfo
{
    public string? CardKey;
    public int Level;

    public ClientCardInfo() { }

    public ClientCardInfo(string cardKey, int level = 1) => (CardKey, Level) = (cardKey, level);

    public override string ToString() => CardKey ?? "";
}
