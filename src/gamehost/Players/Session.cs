namespace GameHost.Players;

/// <summary>One login. A client counts its versions from the data that it loaded.</summary>
/// <param name="Base">The version of that data.</param>
public sealed record Session(string Token, int Uid, int Base);
