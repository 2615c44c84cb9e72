namespace RV58.Server.Shared;

/// <summary>A page of matches, and who fought them.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankListDTO
{
    public List<Rank>? list { get; set; }
    public Dictionary<int, RankUser>? users { get; set; }
}
