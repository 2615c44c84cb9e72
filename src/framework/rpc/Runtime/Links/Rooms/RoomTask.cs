using System.Buffers.Binary;
using System.Globalization;
using KXFrameWork.Net;
using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>Orders a room.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTask
{
    public RoomTask() { }

    public RoomTask(string pk, string roomLogicPK, string roomLogicSetupData, int maxUserCount, ushort roomEndPointForced)
    {
        PK = pk;
        RoomLogicPK = roomLogicPK;
        RoomLogicSetupData = roomLogicSetupData;
        MaxUserCount = maxUserCount;
        RoomEndPointForced = roomEndPointForced;
    }

    public string? PK { get; set; }
    public string? Name { get; set; }
    public string? Creator { get; set; }
    public string? CreatorNickName { get; set; }

    /// <summary>Which kind of room, see <see cref="IRoomLogicFactory"/>.</summary>
    public string? RoomLogicPK { get; set; }

    /// <summary>What this kind wants to know, as JSON.</summary>
    public string? RoomLogicSetupData { get; set; }

    public int MaxUserCount { get; set; }

    /// <summary>The creator insists on this one.</summary>
    public ushort RoomEndPointForced { get; set; }

    public string? RoomBootSericeURL { get; set; }
    public int ExpireMS { get; set; }

    public static RoomTask Create<T>(string pk, string roomLogicPK, T roomLogicSetup, int maxUserCount, ushort roomIDForced) =>
        new(pk, roomLogicPK, KXJsonFacade.ToJsonS(roomLogicSetup), maxUserCount, roomIDForced);

    public T? GetRoomLogicSetup<T>() => KXJsonFacade.FromJsonS<T>(RoomLogicSetupData!);
}

public enum RoomTaskStatus
{
    OK = 0,
    FAILED = 1,
    EXCEPTION = 2,
    CANCELED = 3,
}

/// <summary>Whether an ordered room runs, and where.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTaskBootResult
{
    public RoomTaskBootResult() { }

    public RoomTaskBootResult(
        string pk, RoomTaskStatus bootStatus, RoomEndPoint? roomEndPoint, string? clientLogicSetupShared, string? message)
    {
        PK = pk;
        BootStatus = bootStatus;
        RoomEndPoint = roomEndPoint;
        ClientLogicSetupShared = clientLogicSetupShared;
        Message = message;
    }

    /// <summary>The task's.</summary>
    public string? PK { get; set; }
    public RoomTaskStatus BootStatus { get; set; }
    public RoomEndPoint? RoomEndPoint { get; set; }

    /// <summary>What the room tells its clients, as JSON.</summary>
    public string? ClientLogicSetupShared { get; set; }
    public string? Message { get; set; }

    public static RoomTaskBootResult Create<T>(
        string pk, RoomTaskStatus status, RoomEndPoint? roomEndPoint, T roomLogicSetup, string? message) =>
        new(pk, status, roomEndPoint, KXJsonFacade.ToJsonS(roomLogicSetup), message);
}

/// <summary>How a room ended.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomTaskResult
{
    public RoomTaskResult() { }

    public RoomTaskResult(string roomTaskPK, RoomTaskStatus endedStatus, string? taskResult) =>
        (RoomTaskPK, EndedStatus, TaskResult) = (roomTaskPK, endedStatus, taskResult);

    public string? RoomTaskPK { get; set; }
    public RoomTaskStatus EndedStatus { get; set; }
    public string? TaskResult { get; set; }
}

/// <summary>Where a room is: its key on a server.</summary>
[ProtoContract]
public sealed class RoomEndPoint
{
    public RoomEndPoint() { }

    public RoomEndPoint(uint roomKey, string kxNetServerEndPoint) =>
        (RoomKey, KXNetServerEndPoint) = (roomKey, kxNetServerEndPoint);

    [ProtoMember(1)] public uint RoomKey { get; set; }

    /// <summary>A <see cref="SimpleServerEndPoint"/> as JSON.</summary>
    [ProtoMember(2)] public string? KXNetServerEndPoint { get; set; }

    public string Host_Port_Dev => "{0}-{1}".f(Server.InternetIP, Server.InternetPort);
    public string Host_Port_Key_Dev => "{0}-{1:X8}".f(Host_Port_Dev, RoomKey);
    public string? IP => Server.InternetIP;

    /// <summary>"192.168.1.33:1001:121", which has no room for addresses with colons.</summary>
    public string IP_Port_Key
    {
        get => "{0}:{1}:{2}".f(Server.InternetIP, Server.InternetPort, RoomKey);
        set
        {
            ParseIPPortKey(value, out var ip, out var port, out var roomKey);
            KXNetServerEndPoint = The<INJson>.One.ToJsonN(new SimpleServerEndPoint(ip, port));
            RoomKey = roomKey;
        }
    }

    private SimpleServerEndPoint Server => The<INJson>.One.FromJsonN<SimpleServerEndPoint>(KXNetServerEndPoint!)!;

    public static RoomEndPoint FromIPPortKey(string connectStr) => new() { IP_Port_Key = connectStr };

    public static void ParseIPPortKey(string connectStr, out string ip, out ushort port, out uint roomKey)
    {
        try
        {
            var parts = connectStr.Split(':');
            ip = parts[0];
            port = ushort.Parse(parts[1], CultureInfo.InvariantCulture);
            roomKey = uint.Parse(parts[2], CultureInfo.InvariantCulture);
        }
        catch (Exception e)
        {
            throw new ArgumentException("connectStr 格式必须是 192.168.1.33:1001:121", e);
        }
    }
}

/// <summary>What a client says first to a room server: the room's key, high byte first, then whatever the room wants to know.</summary>
public static class RoomClientHandShakeData
{
    public static byte[] GetBytes(uint roomKey, byte[]? data)
    {
        var all = new byte[sizeof(uint) + data.SafeLength()];
        BinaryPrimitives.WriteUInt32BigEndian(all, roomKey);
        data?.CopyTo(all, sizeof(uint));
        return all;
    }
}
