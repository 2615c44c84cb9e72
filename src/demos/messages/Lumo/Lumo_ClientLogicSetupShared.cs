namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>What a room tells those who look for one.</summary>
[ProtoContract]
public sealed class Lumo_ClientLogicSetupShared
{
    [ProtoMember(1)] public int CurrentUserCount;
    [ProtoMember(2)] public List<string>? Users;
}
