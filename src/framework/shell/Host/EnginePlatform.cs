namespace KXFrameWork.Common;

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
