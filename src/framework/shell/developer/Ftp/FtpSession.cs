using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace KXFrameWork.Common;

/// <summary>One client of the file server, from its greeting to its end.</summary>
internal sealed class FtpSession(TcpClient client, FtpFolder folder, NetworkCredential login)
{
    private const int MostBadCommands = 30, LongestLine = 4096;

    private static readonly TimeSpan idle = TimeSpan.FromSeconds(60);

    private readonly NetworkStream control = client.GetStream();
    private readonly byte[] line = new byte[LongestLine];
    private TcpListener? data;
    private string current = "/", user = "";
    private string? renamed;
    private bool isIn;
    private int bad;

    public async Task Run(CancellationToken ended)
    {
        try
        {
            await Say("220 Ready").ConfigureAwait(false);
            while (bad < MostBadCommands && await Hear(ended).ConfigureAwait(false) is { } command)
            {
                var space = command.IndexOf(' ', StringComparison.Ordinal);
                var (name, argument) = space < 0 ? (command, "") : (command[..space], command[(space + 1)..]);
                if (!await Answer(name.ToUpperInvariant(), argument, ended).ConfigureAwait(false))
                    return;
            }
        }
        finally
        {
            data?.Dispose();
        }
    }

    /// <returns>False at the end.</returns>
    private async Task<bool> Answer(string command, string argument, CancellationToken ended)
    {
        string answer;
        try
        {
            answer = command switch
            {
                "USER" => Greet(argument),
                "PASS" => LogIn(argument),
                "QUIT" => "221 Goodbye",
                "NOOP" => "200 OK",
                "SYST" => "215 UNIX Type: L8",
                "FEAT" => "211-Features:\r\n UTF8\r\n SIZE\r\n EPSV\r\n211 End",
                "OPTS" => "200 OK",
                _ when !isIn => Refuse("530 Log in first"),
                _ => await Work(command, argument, ended).ConfigureAwait(false),
            };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or SocketException)
        {
            answer = Refuse("550 Refused");
        }
        await Say(answer).ConfigureAwait(false);
        return command != "QUIT";
    }

    private async Task<string> Work(string command, string argument, CancellationToken ended)
    {
        var path = Absolute(argument);
        switch (command)
        {
            case "PWD" or "XPWD":
                return $"257 \"{current.Replace("\"", "\"\"", StringComparison.Ordinal)}\"";
            case "TYPE" or "MODE" or "STRU":
                return "200 OK";
            case "CWD" or "CDUP":
                path = command == "CDUP" ? Absolute("..") : path;
                if (!folder.HasFolder(path))
                    return Refuse();
                current = path;
                return "250 OK";
            case "PASV" or "EPSV":
                return Listen(command == "EPSV");
            case "LIST" or "NLST":
                // Some clients send switches of a program they know.
                var listed = folder.List(argument.StartsWith('-') ? current : path);
                var text = string.Concat(listed.Select(entry => (command == "NLST" ? entry.Name : Row(entry)) + "\r\n"));
                return await Transfer(to => to.WriteAsync(Encoding.UTF8.GetBytes(text), ended).AsTask(), ended).ConfigureAwait(false);
            case "RETR":
                if (!folder.HasFile(path))
                    return Refuse();
                await using (var file = folder.Read(path))
                    return await Transfer(to => file.CopyToAsync(to, ended), ended).ConfigureAwait(false);
            case "STOR":
                return await Transfer(from => Task.Run(() => folder.Write(path, to => Receive(from, to)), ended), ended).ConfigureAwait(false);
            case "SIZE":
                return folder.HasFile(path) ? string.Create(CultureInfo.InvariantCulture, $"213 {folder.SizeOf(path)}") : Refuse();
            case "DELE":
                return Done(folder.DeleteFile(path));
            case "MKD" or "XMKD":
                return folder.CreateFolder(path) ? $"257 \"{path}\"" : Refuse();
            case "RMD" or "XRMD":
                return Done(folder.DeleteFolder(path));
            case "RNFR":
                renamed = path;
                return "350 And then?";
            case "RNTO" when renamed is not null:
                (var from, renamed) = (renamed, null);
                return Done(folder.Rename(from, path));
            default:
                return Refuse("502 Unknown");
        }
    }

    private string Greet(string name)
    {
        (user, isIn) = (name, false);
        return "331 Password?";
    }

    private string LogIn(string password)
    {
        isIn = Same(user, login.UserName) & Same(password, login.Password);
        return isIn ? "230 Welcome" : Refuse("530 Refused");
    }

    /// <summary>Takes as long for a wrong text as for the right one.</summary>
    private static bool Same(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(SHA256.HashData(Encoding.UTF8.GetBytes(given)), SHA256.HashData(Encoding.UTF8.GetBytes(expected)));

    private string Refuse(string answer = "550 Refused")
    {
        bad++;
        return answer;
    }

    private string Done(bool done) => done ? "250 OK" : Refuse();

    /// <summary>Opens a port for the next transfer, at the address that the client has reached.</summary>
    private string Listen(bool extended)
    {
        data?.Dispose();
        var here = ((IPEndPoint)client.Client.LocalEndPoint!).Address;
        data = new(here, 0);
        data.Start(1);
        var port = ((IPEndPoint)data.LocalEndpoint).Port;
        return extended ? $"229 Entering Extended Passive Mode (|||{port}|)"
            : $"227 Entering Passive Mode ({here.MapToIPv4().ToString().Replace('.', ',')},{port >> 8},{port & 255})";
    }

    private async Task<string> Transfer(Func<NetworkStream, Task> work, CancellationToken ended)
    {
        if (data is not { } listener)
            return Refuse("425 Use PASV first");
        data = null;
        using (listener)
        using (var wait = CancellationTokenSource.CreateLinkedTokenSource(ended))
        {
            await Say("150 Coming").ConfigureAwait(false);
            wait.CancelAfter(idle);
            using var other = await listener.AcceptTcpClientAsync(wait.Token).ConfigureAwait(false);
            // Anybody could have found the port.
            if (!Equals(((IPEndPoint)other.Client.RemoteEndPoint!).Address, ((IPEndPoint)client.Client.RemoteEndPoint!).Address))
                return Refuse("425 Refused");
            other.ReceiveTimeout = (int)idle.TotalMilliseconds;
            using (ended.Register(other.Close))
                await work(other.GetStream()).ConfigureAwait(false);
        }
        return "226 Done";
    }

    /// <summary>The data of a client that was killed ends like a whole file, but then its other connection has ended, too.</summary>
    private void Receive(NetworkStream from, Stream to)
    {
        from.CopyTo(to);
        if (client.Client.Poll(TimeSpan.FromMilliseconds(100), SelectMode.SelectRead) && client.Available == 0)
            throw new IOException("The client is gone");
    }

    private static string Row(FtpFolder.Entry entry) => string.Create(CultureInfo.InvariantCulture,
        $"{(entry.IsFolder ? 'd' : '-')}rw-rw-rw- 1 ftp ftp {entry.Size,12} {entry.Created:MMM dd yyyy} {entry.Name}");

    /// <summary>Seen from where the client is, with steps up taken. Above the top is the top.</summary>
    private string Absolute(string path)
    {
        var steps = new List<string>();
        foreach (var step in (path.StartsWith('/') ? path : $"{current}/{path}").Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step == "..")
                steps.RemoveRange(Math.Max(steps.Count - 1, 0), Math.Min(steps.Count, 1));
            else if (step != ".")
                steps.Add(step);
        }
        return "/" + string.Join('/', steps);
    }

    private Task Say(string text) => control.WriteAsync(Encoding.UTF8.GetBytes(text + "\r\n")).AsTask();

    /// <returns>Null when the client is gone.</returns>
    private async Task<string?> Hear(CancellationToken ended)
    {
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(ended);
        wait.CancelAfter(idle);
        for (var length = 0; length < LongestLine; length++)
        {
            if (await control.ReadAsync(line.AsMemory(length, 1), wait.Token).ConfigureAwait(false) == 0)
                return null;
            if (line[length] == '\n')
                return Encoding.UTF8.GetString(line, 0, length).TrimEnd('\r');
        }
        return null;
    }
}
