using System.Net;
using System.Net.Sockets;

namespace Samples.Tests;

public sealed class RpcSampleTests
{
    [Fact]
    public async Task The_program_calls_is_called_and_connects_again()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        var port = ((IPEndPoint)probe.LocalEndpoint).Port;
        probe.Stop();
        var output = await SampleProgram.Run("RpcSample", port.ToString());
        string[] lines = ["● 阿青，3位里面请", "● [1001] 钱不够", "● 桂花酒来了！", "● 又是阿青，1位里面请"];
        Assert.Equal(lines, output.Split(Environment.NewLine).Where(lines.Contains));
    }
}
