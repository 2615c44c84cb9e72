using System.ComponentModel.DataAnnotations.Schema;
using System.ComponentModel.DataAnnotations;

namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class FriendInfo
{
    public int Uid { get; set; }
    public string? Name { get; set; }
    public string? Avata { get; set; }
    public int Score { get; set; }
    public bool IsOnline { get; set; }
    public int type { get; set; }
    public DateTime? LastLogin { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(UidB), nameof(UidA))]
[Index(nameof(UidA), nameof(UidB))]
public class Friendship : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int UidA { get; set; }

    [Index]
    public int UidB { get; set; }

    [ColumnDefault(0)]
    public int Status { get; set; }

    [Index, ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}

public static class FriendshipStatus
{
    public const int Apply = 100;
    public const int Valid = 101;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_ApplyFriend
{
    public ApplyFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}

public enum ApplyFriendsRetCode
{
    Success = 1,
    Duplicated = 2,
    SameUid = 3,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_AgreeFriend
{
    public AgreeFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}

public enum AgreeFriendsRetCode
{
    Success = 1,
    NoApply = 2,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_DeleteFriend
{
    public DeleteFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}

public enum DeleteFriendsRetCode
{
    Success = 1,
    Error = 2,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_Chat
{
    public ChatMsgType Type { get; set; }
    public string? Msg { get; set; }
}

public enum ChatMsgType
{
    Friend = 1,
    World = 2,
    System = 3,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(Uid), nameof(DeleteFlag), nameof(ExpireAt), nameof(DeliveryFlag))]
[Index(nameof(Uid), nameof(DeleteFlag), nameof(ExpireAt), nameof(ReadFlag))]
public class Email : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index, MaxLength(255)]
    public string? Title { get; set; }

    [MaxLength(10000)]
    public string? Content { get; set; }

    [MaxLength(1000)]
    public string? Bonus { get; set; }

    [ColumnDefault(0)]
    public int Uid { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }

    [Column(TypeName = IStoredRecord.Time)]
    public DateTime? ExpireAt { get; set; }

    [Column(TypeName = IStoredRecord.Time)]
    public DateTime? DeliverAt { get; set; }

    [ColumnDefault(0)]
    public int ReadFlag { get; set; }

    [ColumnDefault(0)]
    public int DeleteFlag { get; set; }

    [ColumnDefault(0)]
    public int DeliveryFlag { get; set; }
}
