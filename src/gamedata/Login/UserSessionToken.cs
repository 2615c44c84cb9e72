namespace RV58.Server.Shared;

/// <summary>Travels with each call: who calls, and how much of his data he has.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class UserSessionToken
{
    public string? Token { get; set; }
    public int Uid { get; set; }
    public string? DeviceId { get; set; }
    public string? Channel { get; set; }
    public string? Distinct_id { get; set; }
    public int GameDataVersion { get; set; }
}
