/*
 * Writes 4096 random bytes, overwrites the file while a reader holds it open, and logs its length
 * before and after.
 */
using MLib.Files;

namespace Corvane.ResourceLoader.Tests;

/// <summary>Shows what a device does when a file is written that is just being read.</summary>
public static class ABFileCrashTest
{
    private const int Size = 4096;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Test");

    public static void Do()
    {
        var path = KXEngineEnv.InPersistentDataFolder("mw2.dat");
        var data = new byte[Size];
        new Random().NextBytes(data);
        path.WriteAllBytes(data);
        logger.Warn("原始文件大小：[{0}] [{1}]", new FileInfo(path).Length, path);
        using (var reader = File.OpenRead(path))
        {
            reader.ReadByte();
            try
            {
                // OpenRead shares the file for reading only, so this write may be refused. The
                // exception is logged and not passed on, so the second length still gets logged.
                File.WriteAllBytes(path, data);
            }
            catch (Exception e)
            {
                logger.Error(e, "写文件异常");
            }
        }
        // Anything but 4096 here means the attempt changed the file's size.
        logger.Warn("异常后文件大小：[{0}] [{1}]", new FileInfo(path).Length, path);
    }
}
