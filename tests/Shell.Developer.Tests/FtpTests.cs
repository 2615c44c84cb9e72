/*
 * Tests the FTP server over real loopback connections: everyday file work, the limits of login and
 * folder, broken uploads, and the refusal to start without a login. Each test gets its own
 * temporary root and starts its own server on port 0, then reads the chosen number from
 * server.Port. The first test speaks through FtpWebRequest; the next two write raw commands,
 * because they depend on exact replies and on how a connection ends.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using MLib.Files;

namespace Shell.Developer.Tests;

public sealed class FtpTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("ftp-tests").FullName;

    /// <summary>
    /// The login is static and one test sets it to null, so it is set again before each test.
    /// </summary>
    public FtpTests() => FtpConfig.Login = new("dev", "secret");

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void A_developer_works_with_the_folder()
    {
        // One virtual folder leads to the existing root and the other to a path that is not there.
        // The listing below must show the first, but neither the second nor this settings file.
        root.Sub("shown/__Config_ftp.xml").WriteAllText(
            $"<root><virtualFolder><name>elsewhere</name><path>{root}</path></virtualFolder><virtualFolder><name>gone</name><path>/nowhere</path></virtualFolder></root>");
        using var server = Simple_FTP_Server.Create(root.Sub("shown"), 0, "all");

        Assert.Equal("", Do(WebRequestMethods.Ftp.MakeDirectory, "maps"));
        Do(WebRequestMethods.Ftp.UploadFile, "maps/谷.txt", "valley");
        Assert.Equal("valley", root.Sub("shown/maps/谷.txt").ReadAllText());
        Assert.Equal("valley", Do(WebRequestMethods.Ftp.DownloadFile, "maps/谷.txt"));
        Assert.Equal("maps\r\nelsewhere\r\n", Do(WebRequestMethods.Ftp.ListDirectory, ""));
        Assert.Contains("谷.txt", Do(WebRequestMethods.Ftp.ListDirectoryDetails, "maps/"));
        // The folder still holds a file, so removal must fail. It succeeds further down, once the
        // file is deleted.
        Assert.Throws<WebException>(() => Do(WebRequestMethods.Ftp.RemoveDirectory, "maps"));
        // A virtual folder can be listed but not removed.
        Assert.Throws<WebException>(() => Do(WebRequestMethods.Ftp.RemoveDirectory, "elsewhere"));
        Do(WebRequestMethods.Ftp.DeleteFile, "maps/谷.txt");
        Do(WebRequestMethods.Ftp.RemoveDirectory, "maps");
        Assert.False(root.Sub("shown/maps").ExistsAsFolder());

        // Sends one request over its own connection and returns the body of the answer, which is
        // empty for commands without data. An error reply from the server surfaces as a
        // WebException.
        string Do(string method, string path, string? content = null)
        {
            var request = (FtpWebRequest)WebRequest.Create(new Uri($"ftp://127.0.0.1:{server.Port}/{path}"));
            (request.Method, request.Credentials, request.KeepAlive) = (method, new NetworkCredential("dev", "secret"), false);
            if (content is not null)
            {
                // The upload ends when this stream is closed, which has to happen before the
                // response is asked for.
                using var to = request.GetRequestStream();
                to.Write(Encoding.UTF8.GetBytes(content));
            }
            using var response = request.GetResponse();
            return new StreamReader(response.GetResponseStream()).ReadToEnd();
        }
    }

    [Fact]
    public void Nobody_gets_in_without_the_login_or_out_of_the_folder()
    {
        // Lies beside the served folder, so each path with \"..\" below aims at a file that really
        // exists.
        root.Sub("secret.txt").WriteAllText("secret");
        using var server = Simple_FTP_Server.Create(root.Sub("shown").CreateDir(), 0, "all");
        using var client = new TcpClient("127.0.0.1", server.Port);
        var stream = client.GetStream();
        using var reader = new StreamReader(stream);
        Assert.StartsWith("220", reader.ReadLine());
        // The order matters, because one connection carries the login state through the whole
        // list. A wrong password leaves PWD at 530, and the right one opens it. CWD .. at the top
        // succeeds but stays at \"/\". RNFR accepts the outside path with 350, and the refusal
        // comes only with RNTO.
        foreach (var (command, answer) in new[]
        {
            ("DELE secret.txt", "530"), ("USER dev", "331"), ("PASS wrong", "530"), ("PWD", "530"),
            ("USER dev", "331"), ("PASS secret", "230"), ("PWD", "257 \"/\""),
            ("SIZE ../secret.txt", "550"), ("DELE /../secret.txt", "550"), ("DELE /x/../../secret.txt", "550"), ("CWD ..", "250"), ("PWD", "257 \"/\""),
            ("RNFR ../secret.txt", "350"), ("RNTO mine.txt", "550"), ("RMD /", "550"), ("RETR x", "550"), ("PORT 1,2,3,4,5,6", "502"), ("QUIT", "221"),
        })
        {
            stream.Write(Encoding.UTF8.GetBytes(command + "\r\n"));
            Assert.StartsWith(answer, reader.ReadLine());
        }
        // The replies alone would not prove that nothing was deleted or moved, so the disk is
        // checked too.
        Assert.True(root.Sub("secret.txt").ExistsAsFile());
        Assert.False(root.Sub("shown/mine.txt").ExistsAsFile());
    }

    /// <summary>The first client wants another way to send than there is; the second one's link breaks, the third is killed.</summary>
    [Fact]
    public void A_file_stays_until_the_new_one_has_come_whole()
    {
        root.Sub("precious.txt").WriteAllText("old");
        using var server = Simple_FTP_Server.Create(root, 0, "all");
        using var client = new TcpClient("127.0.0.1", server.Port);
        using var reader = new StreamReader(client.GetStream());
        reader.ReadLine();
        Assert.Equal(["331", "230", "425"], new[] { "USER dev", "PASS secret", "STOR precious.txt" }.Select(Say));
        Assert.Equal("old", root.Sub("precious.txt").ReadAllText());

        client.Client.Send("EPSV\r\n"u8);
        // The port stands between the bars of the reply: \"(|||50000|)\" split at '|' has
        // \"50000\" at index 3. Say would cut that part off, so the command is sent directly.
        using (var data = new TcpClient("127.0.0.1", int.Parse(reader.ReadLine()!.Split('|')[3])))
        {
            Assert.Equal("150", Say("STOR precious.txt"));
            data.Client.Send("half"u8);
            // Two files mean that the upload has begun and is going to a second file beside the
            // old one.
            Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(root).Length == 2, 30_000));
            // Lingering for zero seconds makes the close reset the connection. An orderly close is
            // how FTP marks the end of a file, so \"half\" would pass for a whole upload.
            data.LingerState = new(true, 0);
            data.Client.Close();
        }
        Assert.Equal("550", reader.ReadLine()![..3]);
        Assert.Equal("old", root.Sub("precious.txt").ReadAllText());
        // The partial file must be gone as well.
        Assert.Single(Directory.GetFiles(root));

        client.Client.Send("EPSV\r\n"u8);
        using (var data = new TcpClient("127.0.0.1", int.Parse(reader.ReadLine()!.Split('|')[3])))
        {
            Assert.Equal("150", Say("STOR precious.txt"));
            data.Client.Send("half"u8);
            Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles(root).Length == 2, 30_000));
            // Ends only the sending side of the control connection, so the 550 can still be read.
            // The data connection then closes in good order, so the lost control connection is
            // what must tell the server to drop the file.
            client.Client.Shutdown(SocketShutdown.Send);
        }
        Assert.Equal("550", reader.ReadLine()![..3]);
        Assert.Equal("old", root.Sub("precious.txt").ReadAllText());

        string Say(string command)
        {
            client.Client.Send(Encoding.UTF8.GetBytes(command + "\r\n"));
            return reader.ReadLine()![..3];
        }
    }

    [Fact]
    public void Without_a_login_there_is_no_server()
    {
        FtpConfig.Login = null;
        Assert.Throws<InvalidOperationException>(() => Simple_FTP_Server.Create(root, 0, "all"));
        Assert.Throws<InvalidOperationException>(() => FTP_Server_VeryBasic.CreateInProjectRoot(0, "all"));
    }
}
