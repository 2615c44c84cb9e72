/*
 * Passes the libraries' messages to standard error by one of two ways: Show prints a message, and
 * Detail hands it to Show only when verbose is set. Warnings take the first way, and plain, gray,
 * info and success messages the second. An error takes the first when goesOn is set, otherwise the
 * second.
 */
using System.Net;

namespace KXFrameWork.ConfigTable.Rows;

/// <summary>Shows what the libraries warn of. The rest interests developers of the libraries: --verbose shows that, too.</summary>
public sealed class ToolHost(bool verbose, bool goesOn = false) : IPlatformHost, IMLibBasicSupport
{
    public PlatformKind? TargetPlatform => null;
    public bool IsEditor => false;
    public IMLibBasicSupport BasicSupport => this;
    public IMLibSupport Support => MLibSupportWin.Instance;
    public DeviceInfo Device { get; } = new();
    public int FrameCount => -1;

    public void ConsoleOut(string msg) => Detail(msg);
    public void Gray(string format, params object?[] args) => Detail(format, args);
    public void Info(string format, params object?[] args) => Detail(format, args);
    public void Success(string format, params object?[] args) => Detail(format, args);
    public void Warn(string format, params object?[] args) => Show(format, args);
    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) { }

    public void Error(string format, params object?[] args)
    {
        // What ends the work is told at the end.
        if (goesOn)
            Show(format, args);
        else
            Detail(format, args);
    }

    private void Detail(string format, params object?[] args)
    {
        if (verbose)
            Show(format, args);
    }

    private static void Show(string format, object?[] args)
    {
        // The bar is cleared first, so that the message doesn't run into what it has drawn.
        KXProgressBar.Clear();
        Console.Error.WriteLine(format.Eat(args));
    }
}
