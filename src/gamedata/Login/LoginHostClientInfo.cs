namespace RV58.Server.Shared;

/// <summary>Travels with each call to the passport host.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LoginHostClientInfo
{
    public string? AnalyticsExtra { get; set; }
}
