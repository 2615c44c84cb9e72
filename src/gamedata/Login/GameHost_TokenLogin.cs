namespace RV58.Server.Shared;

/// <summary>The way into the game, or why it is closed.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct GameHost_TokenLogin
{
    public TokenLoginRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public string? Msg { get; set; }
    public int Uid { get; set; }
    public string? Username { get; set; }
    public string? UserSessionToken { get; set; }
    public bool IsNewUser { get; set; }
    public int AutoExitCountDown { get; set; }
}
