/*
 * Holds one card's data as plain fields. With AllFields, protobuf-net numbers them alphabetically
 * by name, so adding or renaming one can shift the others.
 */
namespace K7;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class CardInfo : IBattleInfo
{
    public int Id;
    public int Tid;
    public string? Key;
    public string? AssetKey;

    /// <summary>The role it belongs to, or -1.</summary>
    public int Rid;
    public int Level;
    public int State;
    public BattleCardType Type;
    public int Cost;
    public int Usage;
    public float CDDur;
    public float CDTimer;
    public bool CanUse;
}
