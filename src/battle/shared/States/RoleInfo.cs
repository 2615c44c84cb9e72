/*
 * Carries one role's data as flat numbers, and builds vectors from them on reading. AllFields
 * takes just the fields, so the computed properties stay out of the protobuf data.
 */
using System.Text.Json.Serialization;

namespace K7;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class RoleInfo : IBattleInfo
{
    public int Id;
    public int Tid;
    public string? Key;
    public int Level;
    public float PosX;
    public float PosY;
    public float RotX;
    public float RotY;
    public float RotZ;
    public float RotW;
    public int Hp;
    public int Shield;
    public int MaxHp;
    public float AttackDur;
    public float MoveSpeed;
    public float Weight;
    public BattleRoleState State;
    public bool IsSummon;

    /// <summary>In the scene, where the field's second axis is depth.</summary>
    [JsonIgnore]
    public Vector3 PositionVec3 => new(PosX, 0, PosY);

    [JsonIgnore]
    public Vector2 Position => new(PosX, PosY);

    /// <summary>
    /// Four fields left at zero give (0, 0, 0, 0), which isn't the identity (0, 0, 0, 1).
    /// </summary>
    [JsonIgnore]
    public Quaternion Rotation => new(RotX, RotY, RotZ, RotW);
}
