namespace KXFrameWork.Basalt;

/// <summary>The game that is to be started, and what was found for it. There is one at a time.</summary>
public static class BasaltClientConfig
{
    public static string? GameServerURL { get; set; }
    public static string? IdServerURL { get; set; }
    public static string IdServerHostPort => new Uri(IdServerURL!) is var uri ? "{0}:{1}".f(uri.Host, uri.Port) : "";

    /// <summary>The kind of game.</summary>
    public static string? RoomLogicPK { get; set; }

    /// <summary>Makes what a new room has to know.</summary>
    public static Func<object>? RoomSetupDataFunc { get; set; }
    public static int RoomMaxUserCount { get; set; }
    public static int RoomExpireMS { get; set; }

    public static string? Token { get; set; }
    public static Room? TheRoom { get; set; }
    public static string? MyIP { get; set; }
    public static int UserId { get; set; }
    public static string? UserNickName { get; set; }

    /// <summary>Runs when there is a room.</summary>
    public static Action? StartGameAction { get; set; }

    /// <summary>The game calls it at its end.</summary>
    public static Action<IPlayerLinkClient>? OnGameExit { get; set; }
}
