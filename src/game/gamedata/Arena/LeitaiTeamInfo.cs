namespace RV58.Server.Shared;

/// <summary>A team as it was when its player left it here: saved objects, as texts.</summary>
[ProtoContract]
public class LeitaiTeamInfo
{
    [ProtoMember(1)] public List<string> HeroesStrs { get; set; } = [];
    [ProtoMember(2)] public List<string> SkillsStrs { get; set; } = [];
    [ProtoMember(3)] public string? SynchroOrb { get; set; }
}
