namespace RV58.Server.Shared;

/// <summary>A place in the arena and who holds it.</summary>
[ProtoContract]
public class LeitaiInfo
{
    /// <summary>The player's uid.</summary>
    [ProtoMember(1)] public int Id { get; set; }
    [ProtoMember(2)] public string? ShowName { get; set; }
    [ProtoMember(3)] public int Rank { get; set; }
    [ProtoMember(4)] public int Level { get; set; }
    [ProtoMember(5)] public string? HeadAvatar { get; set; }
    [ProtoMember(6)] public LeitaiTeamInfo? TeamInfo { get; set; }
}

/// <summary>A team as it was when its player left it here: saved objects, as texts.</summary>
[ProtoContract]
public class LeitaiTeamInfo
{
    [ProtoMember(1)] public List<string> HeroesStrs { get; set; } = [];
    [ProtoMember(2)] public List<string> SkillsStrs { get; set; } = [];
    [ProtoMember(3)] public string? SynchroOrb { get; set; }
}

public enum LeitaiRetCode
{
    OK = 0,
    NoTicket = 1,
    MyInfoNull = 2,
    HeInfoNull = 3,
    NoLeitaiInfo = 4,
}
