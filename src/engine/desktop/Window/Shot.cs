using System.Globalization;

namespace Engine.Desktop;

/// <summary>
/// A picture of a world, taken without a display: <c>--png title.png --size 1920x1080 --seconds 2.5</c> on the command
/// line of a program.
/// </summary>
public sealed record Shot(string File, int Width = 1920, int Height = 1080, float Seconds = 0)
{
    /// <summary>How long windows take to come in.</summary>
    private const string Opened = "0.3";

    /// <summary>What the command line asks for; null when it asks for no picture.</summary>
    /// <exception cref="FormatException">A number is none.</exception>
    public static Shot? From(string[] args)
    {
        if (CommandLine.Option(args, "--png") is not { } file)
            return null;
        var size = CommandLine.Option(args, "--size") ?? "1920x1080";
        if (size.Split('x') is not [var across, var down] || !int.TryParse(across, out var width) || !int.TryParse(down, out var height) || width < 1 || height < 1)
            throw new FormatException($"--size {size}: write the width and height in pixels, 1920x1080");
        var time = CommandLine.Option(args, "--seconds") ?? Opened;
        if (!float.TryParse(time, CultureInfo.InvariantCulture, out var seconds))
            throw new FormatException($"--seconds {time}: write a number, 2.5");
        return new(file, width, height, seconds);
    }

    /// <summary>Lets the world play for the time and saves what it looks like then.</summary>
    public void Take(World world)
    {
        using var window = GameWindow.Offscreen(world, Width, Height);
        // The picture needs the frames in between to happen, not to be drawn.
        window.Step(1 / 60f);
        for (var left = Seconds; left >= 1 / 30f; left -= 1 / 60f)
            world.Step(1 / 60f);
        if (Seconds > 0)
            window.Step(1 / 60f);
        var pixels = window.Graphics.ReadScreen();
        try
        {
            Png.Save(File, pixels, Width, Height);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new DesktopException($"The picture can't be saved: {e.Message}");
        }
    }
}
