using System.Diagnostics;

namespace GameHost.Tests;

/// <summary>A host as the game starts it, in a process of its own that can be killed. The next one works on the same folder and answers at the same address.</summary>
internal sealed class HostProcess : IDisposable
{
    private Process process = null!;
    private int port;

    public string Folder { get; } = Directory.CreateTempSubdirectory("host").FullName;
    public string Address { get; private set; } = "";

    /// <summary>A file with rows of a mod.</summary>
    public string? ModTable { get; init; }

    /// <summary>The mods that the player has from the next start on, a line each.</summary>
    public string? Mods { get; set; }

    /// <param name="newer">Files that take the place of shipped ones.</param>
    public async Task Start(bool forDevelopers = true, params string[] newer)
    {
        var (tables, mods) = (Path.Combine(Folder, "tables.txt"), Path.Combine(Folder, "mods.txt"));
        File.WriteAllText(tables, ModTable);
        File.WriteAllText(mods, Mods);
        process = Process.Start(new ProcessStartInfo("dotnet", [
            Path.Combine(AppContext.BaseDirectory, "GameHost.dll"), "--data", Folder, "--developers", forDevelopers ? "yes" : "no",
            "--port", port.ToString(CultureInfo.InvariantCulture), .. newer.SelectMany(static file => (string[])["--newer", file]),
            "--mod-tables", tables, "--mods", mods])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, Environment = { ["GameHostPath"] = "here" },
        })!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (!line.StartsWith("http://", StringComparison.Ordinal))
                continue;
            (Address, port) = (line, new Uri(line).Port);
            return;
        }
        throw new InvalidOperationException("The host ended before it could be reached");
    }

    /// <summary>As when the game ends.</summary>
    public async Task Close()
    {
        process.StandardInput.Close();
        await process.WaitForExitAsync();
    }

    public void Kill()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    public void Dispose()
    {
        Kill();
        Directory.Delete(Folder, true);
    }
}
