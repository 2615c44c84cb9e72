namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>A program that serves somewhere.</summary>
public class AppHostBasic
{
    public string? NickName { get; set; }

    /// <summary>When it started, in Beijing's time.</summary>
    public string? BirthDayBJ { get; set; }

    public string? ComputerName { get; set; }
    public string? ComputerAccountName { get; set; }
    public string? URL { get; set; }
    public string? ExePath { get; set; }
    public string? ExeName => Path.GetFileNameWithoutExtension(ExePath);
}
