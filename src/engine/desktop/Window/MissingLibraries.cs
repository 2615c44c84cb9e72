using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The system libraries that window, drawing and sound load by themselves, and the Debian packages that bring them.</summary>
public static class MissingLibraries
{
    private static readonly (string File, string Package)[] offscreen = [("libGL.so.1", "libgl1"), ("libEGL.so.1", "libegl1")];

    private static readonly (string File, string Package)[] display =
    [
        .. offscreen,
        ("libX11.so.6", "libx11-6"), ("libXext.so.6", "libxext6"), ("libXcursor.so.1", "libxcursor1"),
        ("libXi.so.6", "libxi6"), ("libXfixes.so.3", "libxfixes3"), ("libXrandr.so.2", "libxrandr2"), ("libXss.so.1", "libxss1"),
    ];

    /// <summary>"; on Debian: apt install …", or nothing when all are there.</summary>
    public static string Advice(bool forDisplay)
    {
        if (!OperatingSystem.IsLinux())
            return "";
        var missing = (forDisplay ? display : offscreen).Where(library => !IsThere(library.File)).Select(library => library.Package);
        return string.Join(' ', missing) is { Length: > 0 } packages ? $"; on Debian: apt install {packages}" : "";
    }

    private static bool IsThere(string file)
    {
        if (!NativeLibrary.TryLoad(file, out var handle))
            return false;
        NativeLibrary.Free(handle);
        return true;
    }
}
