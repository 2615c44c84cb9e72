namespace RV58.Server.Shared;

/// <summary>A game host that players can choose.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct ServerNode
{
    public string? Name { get; set; }
    public string? Address { get; set; }
    public string? Tag { get; set; }
}
