namespace RV58.Server.Shared;

/// <summary>Whose turn is when, while two players choose their cards.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankConfig
{
    public string BanPickTurn { get; set; } = "3443334443334443";
    public int ExpireTime { get; set; } = 30;
}
