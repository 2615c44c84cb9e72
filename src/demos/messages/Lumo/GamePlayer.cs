/*
 * Holds a player's place, direction, health and score as the messages carry them.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class GamePlayer
{
    /// <summary>Nobody else in the room has it.</summary>
    [ProtoMember(1)] public string? Name;
    [ProtoMember(2)] public int hp = ConstSettings.DefaultHp;
    [ProtoMember(3)] public float x;
    [ProtoMember(4)] public float y;
    [ProtoMember(5)] public float dx;
    [ProtoMember(6)] public float dy;
    [ProtoMember(7)] public float r;
    [ProtoMember(8)] public float g;
    [ProtoMember(9)] public float b;

    /// <summary>In this round.</summary>
    [ProtoMember(10)] public int killed;
    [ProtoMember(11)] public int dead;

    /// <summary>
    /// The fields are numbers and an immutable string, so a shallow copy is enough: changes to one
    /// don't show in the other.
    /// </summary>
    public GamePlayer Clone() => (GamePlayer)MemberwiseClone();
}
