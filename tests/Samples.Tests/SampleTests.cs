using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Samples.Tests;

public sealed class ConsoleSampleTests
{
    [Theory]
    [InlineData("", "云淡风轻")]
    [InlineData("Sample_Rain", "山雨欲来")]
    public async Task The_program_boots_serves_logs_and_ends(string option, string weather)
    {
        var root = Directory.CreateTempSubdirectory("sample").FullName;
        var options = Directory.CreateDirectory(Path.Combine(root, "_KXRuntimeOptions")).FullName;
        if (option != "")
            File.WriteAllText(Path.Combine(options, option), "");

        var output = await SampleProgram.Run("ConsoleSample", root);
        Assert.Contains("/ 0错误]", output);
        Assert.Contains($"青岚：今日{weather}", output);
        Assert.Contains($"行者：今日{weather}", output);
        var log = Assert.Single(Directory.GetFiles(root, "LOG_*_G.log", SearchOption.AllDirectories));
        Assert.Contains($"Sample       青岚：今日{weather}", await File.ReadAllTextAsync(log));
    }
}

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

internal static class SampleProgram
{
    /// <summary>What it writes, if it ends well.</summary>
    public static async Task<string> Run(string name, string argument)
    {
        var program = Path.Combine(AppContext.BaseDirectory, name + ".dll");
        using var process = Process.Start(new ProcessStartInfo("dotnet", [program, argument]) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEndAsync();
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        await process.WaitForExitAsync(patience.Token);
        Assert.Equal(0, process.ExitCode);
        return await output;
    }
}
