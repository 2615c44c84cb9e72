using System.Globalization;
using KXFrameWork.Net;
using KXProtoBuf;

namespace KXFrameWork.RoomService;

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
