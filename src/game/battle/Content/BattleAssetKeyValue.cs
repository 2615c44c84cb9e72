/*
 * Pairs a text key with a number, "" and 0 at first.
 */
namespace K7.BattleSystem;

public sealed class BattleAssetKeyValue
{
    public string Key = "";
    public float Val;
}
