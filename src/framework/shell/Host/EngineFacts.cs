using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// What a program knows of itself and its machine before anything runs. The framework's folders, names and device texts
/// all come from here.
/// </summary>
public sealed record EngineFacts
{
    public required string ProductName { get; init; }

    /// <summary>The program's content, read only.</summary>
    public required string DataPath { get; init; }

    public required string StreamingAssetsPath { get; init; }

    /// <summary>What outlives an update of the program.</summary>
    public required string PersistentDataPath { get; init; }

    public EnginePlatform Platform { get; init; } = OperatingSystem.IsWindows() ? EnginePlatform.Windows
        : OperatingSystem.IsMacOS() ? EnginePlatform.Mac : EnginePlatform.Linux;

    /// <summary>True in authoring tools.</summary>
    public bool IsEditor { get; init; }

    public string EngineVersion { get; init; } = typeof(World).Assembly.GetName().Version!.ToString(3);
    public int TargetFrameRate { get; init; } = 60;

    /// <summary>On Windows: the player may not write beside the program, as in "Program Files".</summary>
    public bool IsReadOnly { get; init; }

    /// <summary>The folder that all files of the framework go to.</summary>
    public string ProjectRoot =>
        IsEditor || (Platform == EnginePlatform.Windows && !IsReadOnly) ? DataPath.ParentFolder() : PersistentDataPath.FullPathG();

    /// <summary>The system that the program was built for, where patch lists have a code for it.</summary>
    public PlatformKind? TargetPlatform => Platform switch
    {
        EnginePlatform.Windows => PlatformKind.WindowsPlayer,
        EnginePlatform.IPhone => PlatformKind.IosPlayer,
        EnginePlatform.Android => PlatformKind.Android,
        _ => null,
    };

    /// <summary>A game that a player starts: content beside the program, files in the player's own data folder.</summary>
    public static EngineFacts OfGame(string productName) => new()
    {
        ProductName = productName,
        DataPath = Engine.Assets.Folder,
        StreamingAssetsPath = Engine.Assets.Folder,
        PersistentDataPath = Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            productName),
        IsReadOnly = OperatingSystem.IsWindows() && !CanWrite(AppContext.BaseDirectory),
    };

    public static bool CanWrite(string folder)
    {
        try
        {
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}

/// <summary>Where the engine runs, with the codes that files, peers and reports use.</summary>
public enum EnginePlatform
{
    MacEditor = 0,
    Mac = 1,
    Windows = 2,
    WindowsEditor = 7,
    IPhone = 8,
    Android = 11,
    Linux = 13,
    LinuxEditor = 16,
}
