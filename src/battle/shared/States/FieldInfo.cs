namespace K7;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class FieldInfo : IBattleInfo
{
    /// <summary>Told in full syncs only.</summary>
    public BattleEnum.BattleMode BattleMode;

    /// <summary>In seconds.</summary>
    public float Time;
    public bool IsInBulletTime;
}
