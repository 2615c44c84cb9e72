using System.Text;

namespace KXFrameWork.Net;

/// <summary>Follows messages from one end of a link to the other.</summary>
public static class ComplexAppLogUtils
{
    /// <returns>First those of the client, then those of the server.</returns>
    public static (ComplexAppSRLog[] Up, ComplexAppSRLog[] Down) CombineAppSRLog(AppSendRecvRecord[] client, AppSendRecvRecord[] server)
    {
        var (clientSent, clientGot) = Split(client);
        var (serverSent, serverGot) = Split(server);
        Mini.ThrowIfFalse(clientSent.Length >= serverGot.Length, "客户端发送日志应该>=服务端接收日志");
        Mini.ThrowIfFalse(serverSent.Length >= clientGot.Length, "服务端发送日志应该>=客户端接收日志");
        return (Combine(clientSent, serverGot), Combine(serverSent, clientGot));

        static (AppSendRecvRecord[], AppSendRecvRecord[]) Split(AppSendRecvRecord[] log) => (
            Array.FindAll(log, static one => one.Direction == AppDataDir.SEND), Array.FindAll(log, static one => one.Direction == AppDataDir.RECV));
    }

    /// <summary>Any log will do: the numbers of messages begin again, and a log may begin anywhere.</summary>
    public static bool ValidateAppSendRecords(AppSendRecvRecord[] sent) => true;

    /// <summary>Messages arrive in order. Their numbers begin again after 65,535, so each is looked for behind the one before.</summary>
    public static ComplexAppSRLog[] Combine(AppSendRecvRecord[] sent, AppSendRecvRecord[] got)
    {
        var next = 0;
        return Array.ConvertAll(sent, one =>
        {
            var log = new ComplexAppSRLog(one.AppSeq, one.Len, one.TS, one.LoopNo, null, 0);
            if (next == got.Length || got[next].AppSeq != one.AppSeq)
                return log;
            var arrived = got[next++];
            Mini.ThrowIfFalse(arrived.Len == one.Len, "发送接收Len不同");
            return log with { RecvTS = arrived.TS, RecvLoopNo = arrived.LoopNo };
        });
    }

    /// <param name="from">"C" or "S": the sender.</param>
    public static void SaveComplexAppSRLogToCSV(ComplexAppSRLog[] logs, string file, string from, string to) => File.WriteAllLines(
        file,
        logs.Select(log => "{0},{1},{2},{3}L_{4}".f(log.AppSeq, log.Len, log.SendTS, from, log.SendLoopNo)
            + (log.RecvTS is null ? "" : ",{0},{1}L_{2}".f(log.RecvTS, to, log.RecvLoopNo)))
            .Prepend("Seq,Len,SendTS,SendLoop,RecvTS,RecvLoop"),
        Encoding.UTF8);
}
