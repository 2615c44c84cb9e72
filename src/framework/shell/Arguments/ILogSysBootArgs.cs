namespace KXFrameWork.Interface.IOC;

public interface ILogSysBootArgs
{
    /// <summary>The cloud log tells the console about its own troubles.</summary>
    bool AliLogInternalLogUsingMini { get; }

    /// <summary>The summary of the boot is written as warnings, so that it is seen everywhere.</summary>
    bool WarnBooter { get; }

    bool LogThreadCountWhenAppExit { get; }

    /// <summary>Where the cloud log keeps this program's lines.</summary>
    string? AliLogStore { get; }

    /// <summary>Loggers that exist from the boot on.</summary>
    IReadOnlyList<string>? PreloadLoggers { get; }
}
