namespace RV58.Server.Shared;

/// <summary>Why the host speaks to a player unasked.</summary>
public enum PushMsgType
{
    Logout = 1,
    GMOnline = 2,
    MinorsForbidden = 3,
    FriendFight = 4,
}
