using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The system's own libraries that a window can't do without, and the Debian packages that bring them.</summary>
public static class MissingLibraries
{
    private static readonly (string File, string Package)[] drawing = [("libGL.so.1", "libgl1"), ("libEGL.so.1", "libegl1")];
    private static readonly (string File, string Package)[] display = [.. drawing, ("libX11.so.6", "libx11-6"), ("libXext.so.6", "libxext6")];

    /// <summary>"; on Debian: apt install …" for the end of a message, or nothing when they aren't what is missing.</summary>
    public static string Advice(bool forDisplay)
    {
        if (!OperatingSystem.IsLinux() || forDisplay && !HasDisplay)
            return "";
        var missing = (forDisplay ? display : drawing).Where(library => !IsThere(library.File)).Select(library => library.Package);
        return string.Join(' ', missing) is { Length: > 0 } packages ? $"; on Debian: apt install {packages}" : "";
    }

    private static bool HasDisplay =>
        Environment.GetEnvironmentVariable("DISPLAY") is not null || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is not null;

    private static bool IsThere(string file)
    {
        if (!NativeLibrary.TryLoad(file, out var handle))
            return false;
        NativeLibrary.Free(handle);
        return true;
    }
}

/// <summary>This machine lacks something that the game needs. The message says what, for the player.</summary>
public sealed class DesktopException(string message) : Exception(message);
