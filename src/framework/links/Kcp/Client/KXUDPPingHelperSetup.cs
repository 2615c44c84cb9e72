using System.Globalization;

namespace KXFrameWork.Net;

/// <summary>Keeps the size of datagrams in a file. Without it the next link looks again, so no failure matters.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class KXUDPPingHelperSetup
{
    private static string FilePath => PlatformAware.InTemp("KXUDPPingHelperConfig.LastMTU.txt");

    public static bool Enable_IceBind() => Solo<IUDPPingHelperArgs>.One?.EnableUPPingHelper == true && Solo<IKXApplication>.One?.Playing == true;

    public static void IceBind()
    {
        KXUDPPingHelperConfig.LoadLastMTU = static otherwise =>
        {
            try
            {
                return File.Exists(FilePath) && int.TryParse(File.ReadAllText(FilePath), CultureInfo.InvariantCulture, out var size) ? size : otherwise;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return otherwise;
            }
        };
        KXUDPPingHelperConfig.SaveLastMTU = static size =>
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
                File.WriteAllText(FilePath, size.ToString(CultureInfo.InvariantCulture));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        };
    }
}
