namespace MLib;

/// <summary>The folders of a console program. It sets them first of all: they are read once.</summary>
public static class MLibSupportConfigWin
{
    public static string? ProjectRoot { get; set; }
    public static string? TempRoot { get; set; }
}
