using System.Diagnostics;

namespace Samples.Tests;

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
