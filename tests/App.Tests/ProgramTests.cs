using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Desktop.Tests;
using StbImageSharp;

namespace QinglanValley.Tests;

/// <summary>Starts the program as players have it, beside its packed content.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static (int Exit, string Errors) Start(params string[] arguments)
    {
        var configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        var program = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../App", configuration, "QinglanValley.dll"));
        using var process = Process.Start(new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardError = true })!;
        var errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, errors);
    }

    [GraphicsFact]
    public void The_title_is_drawn()
    {
        var file = Path.Combine(folder, "title.png");
        Assert.Equal((0, ""), Start("--png", file, "--size", "640x360", "--seconds", "0.5"));

        var picture = ImageResult.FromMemory(File.ReadAllBytes(file), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((640, 360), (picture.Width, picture.Height));
        var colors = MemoryMarshal.Cast<byte, uint>(picture.Data).ToArray().Distinct().Count();
        Assert.InRange(colors, 5_000, 640 * 360);
    }

    [Fact]
    public void Nonsense_on_the_command_line_is_named()
    {
        var (exit, errors) = Start("--png", "title.png", "--size", "large");
        Assert.Equal(1, exit);
        Assert.Equal("--size large: write the width and height in pixels, 1920x1080", errors.Trim());
    }
}
