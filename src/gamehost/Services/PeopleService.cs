namespace GameHost.Services;

/// <summary>Chat and friends.</summary>
[KXService("GameHost")]
public sealed class PeopleService : PlayerService
{
    [KXSMethod]
    public void ChatSendWorld(string txt)
    {
        if (Line(txt) is { } line)
            Turn.Afterwards(() => Pushes.SendToAll("ChatDownFromServer", new SMsg_Chat { Type = ChatMsgType.World, Msg = line }));
    }

    [KXSMethod]
    public void ChatSendTo(int uid, string txt)
    {
        if (Line(txt) is { } line)
            Turn.Afterwards(() => Pushes.SendTo(uid, "ChatDownFromServer", new SMsg_Chat { Type = ChatMsgType.Friend, Msg = line }));
    }

    [KXSMethod]
    public List<FriendInfo> GetAllFriends() =>
    [
        .. Friendships().Where(friendship => friendship.Status == FriendshipStatus.Valid || friendship.UidB == Uid)
            .Select(friendship => Describe(friendship.UidA == Uid ? friendship.UidB : friendship.UidA, friendship.Status)).OfType<FriendInfo>(),
    ];

    [KXSMethod]
    public List<FriendInfo> SearchFriend(string key)
    {
        if (string.IsNullOrWhiteSpace(key))
            return [];
        var found = int.TryParse(key, out var uid) && uid != Uid && Describe(uid, 0) is { } byNumber ? new List<FriendInfo> { byNumber } : [];
        if (Host.Records.Get<NameTaken>(Records.Everybody, key) is { } named && named.Uid != Uid && Describe(named.Uid, 0) is { } byName)
            found.Add(byName);
        return found;
    }

    [KXSMethod]
    public SMsg_ApplyFriend ApplyFriendship(int target)
    {
        if (target == Uid)
            return new() { Code = ApplyFriendsRetCode.SameUid, Msg = "" };
        if (Find(target) is not null)
            return new() { Code = ApplyFriendsRetCode.Duplicated, Msg = "" };
        if (Host.Players.Find(target) is null)
            return new() { Code = ApplyFriendsRetCode.Duplicated, Msg = "没有这个人" };
        var friendship = new Friendship
        {
            Id = Host.Records.NextId<Friendship>(), UidA = Uid, UidB = target, Status = FriendshipStatus.Apply,
        };
        Host.Records.Put(Records.Everybody, friendship.Id, friendship);
        return new() { Code = ApplyFriendsRetCode.Success, Msg = "" };
    }

    [KXSMethod]
    public SMsg_AgreeFriend AgreeFriendship(int target)
    {
        if (Find(target) is not { Status: FriendshipStatus.Apply } friendship || friendship.UidB != Uid)
            return new() { Code = AgreeFriendsRetCode.NoApply, Msg = "" };
        friendship.Status = FriendshipStatus.Valid;
        Host.Records.Put(Records.Everybody, friendship.Id, friendship);
        return new() { Code = AgreeFriendsRetCode.Success, Msg = "" };
    }

    [KXSMethod]
    public void RefuseFriendship(int target)
    {
        if (Find(target) is { Status: FriendshipStatus.Apply } friendship && friendship.UidB == Uid)
            Host.Records.Remove<Friendship>(Records.Everybody, friendship.Id);
    }

    [KXSMethod]
    public SMsg_DeleteFriend DeleteFriendship(int target)
    {
        if (Find(target) is not { } friendship)
            return new() { Code = DeleteFriendsRetCode.Error, Msg = "" };
        Host.Records.Remove<Friendship>(Records.Everybody, friendship.Id);
        return new() { Code = DeleteFriendsRetCode.Success, Msg = "" };
    }

    /// <summary>What clients send and get: uid#name#portrait#text. A player says what he likes, but not as somebody else.</summary>
    private string? Line(string? message) =>
        (message?.Split('#') is [_, _, _, var said, ..] ? said : message) is { Length: > 0 } text ? $"{Uid}#{Data.Name}#{Data.Head}#{text}" : null;

    private IEnumerable<Friendship> Friendships() =>
        Host.Records.All<Friendship>(Records.Everybody).Where(friendship => friendship.UidA == Uid || friendship.UidB == Uid);

    private Friendship? Find(int other) => Friendships().FirstOrDefault(friendship => friendship.UidA == other || friendship.UidB == other);

    private static FriendInfo? Describe(int uid, int status) => Host.Players.Find(uid) is not { Data: var data } ? null : new()
    {
        Uid = uid, Name = data.Name, Avata = data.Head, Score = 0, IsOnline = Host.Sessions.ConnectionOf(uid) is not null, type = status,
    };
}
