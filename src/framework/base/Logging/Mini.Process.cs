using System.Globalization;
using System.Net.Sockets;
using System.Reflection;
using System.Xml.Serialization;

namespace MLib;

public static partial class Mini
{
    private const int China = 2052;
    private const int UnitedStates = 1033;

    /// <summary>Gives the calling thread the culture of China, or the next best that the system has.</summary>
    public static void SetCultureInfo()
    {
        var before = CultureInfo.CurrentCulture;
        if (before.LCID != China)
            CultureInfo.CurrentCulture =
                DefaultOnException(null, static () => (CultureInfo?)new CultureInfo(China))
                ?? DefaultOnException(CultureInfo.InvariantCulture, static () => new CultureInfo(UnitedStates));
        var now = CultureInfo.CurrentCulture;
        if (now.LCID == before.LCID)
            Info("当前语言为 [{0}]", now.ToStrG());
        else
            Info("当前语言修改 [{0}], 之前[{1}]", now.ToStrG(), before.ToStrG());
    }

    /// <summary>Makes the XML serializer do without generated code, and returns its mode.</summary>
    public static string? SetXmlSerializerReflectOnly()
    {
        var mode = typeof(XmlSerializer).GetProperty("Mode", BindingFlags.Static | BindingFlags.NonPublic)!;
        mode.SetValue(null, Enum.ToObject(mode.PropertyType, 1));
        return mode.GetValue(null)?.ToString();
    }

    public static bool RunningInWindows =>
        PlatformAware.IsRunningInWinPlayer
        || (PlatformAware.NoEngineContext && Path.DirectorySeparatorChar != Path.AltDirectorySeparatorChar);

    /// <summary>The program was installed without the content that it can download.</summary>
    public static bool IsMinimalDeploy => Solo<IKnowMinimalDeploy>.One is { IsMinimalDeploy: true };
    public static bool IsNormalDeploy => !IsMinimalDeploy;

    public static Thread StartG(this Thread thread)
    {
        thread.Start();
        return thread;
    }

    public static Thread StartG(this Thread thread, object? state)
    {
        thread.Start(state);
        return thread;
    }

    /// <summary>Never throws.</summary>
    public static void SafeCloseSock(ref Socket? socket)
    {
        var closing = socket;
        socket = null;
        EatException(() => closing?.Dispose());
    }

    /// <summary>Tells whether there was one and it closed properly; never throws.</summary>
    public static bool SafeCloseSock(ref UdpClient? socket)
    {
        var closing = socket;
        socket = null;
        return closing is not null && DefaultOnException(false, () =>
        {
            closing.Dispose();
            return true;
        });
    }

    public static void DummyAction() { }

    /// <summary>What is written to it is lost.</summary>
    public static TextWriter DummySW => new StreamWriter(Stream.Null);
}
