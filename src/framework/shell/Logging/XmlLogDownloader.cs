/*
 * Tries the configured addresses in order and stores the first text it gets as the local log
 * configuration. Each failed download starts the next from its callback, and Save writes the
 * result under the lock that the file's other users share.
 */
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Gets the program's log configuration from the first address that has one, for the next start.</summary>
[KXInitOnBoot(768), KXExcludeFromScan]
public static class XmlLogDownloader
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("XmlLog");

    /// <summary>
    /// A missing service, an empty list or a blank path each make this false.
    /// </summary>
    public static bool Enable_Do() =>
        The<IKnowXmlLogURL>.May?.XmlLogURLS is { Count: > 0 } && The<IKnowXmlLogFilePath>.May?.FilePath.Visible() == true;

    public static void Do() => Down(0);

    private static void Down(int i)
    {
        var (urls, file) = (The<IKnowXmlLogURL>.One.XmlLogURLS!, The<IKnowXmlLogFilePath>.One);
        // With two addresses, i is 2 once both have failed. The old local file then goes, so that
        // a withdrawn configuration does not live on.
        if (i == urls.Count)
        {
            logger.NoTouch().Info("日志配置下载失败，删除本地文件");
            lock (file.FileSyncObj)
                file.FilePath.Delete();
            return;
        }
        try
        {
            NetUtilsG.DownLoadURLAsync(urls[i], text =>
            {
                if (text is null)
                    Down(i + 1);
                else
                    Save(text.Trim('\uFEFF'), urls[i], file);
            });
        }
        catch (Exception e)
        {
            logger.NoTouch().Error(e, "MW编程错误, 下载文件异常 [{0}]", urls[i]);
        }
    }

    private static void Save(string text, string url, IKnowXmlLogFilePath file)
    {
        // A failed write is only logged, so it does not reach the downloader's callback.
        try
        {
            lock (file.FileSyncObj)
                file.FilePath.WriteAllText(text);
            logger.NoTouch().Info("日志配置已下载 {0}字符 [{1}] > [{2}]", text.Length, url, file.FilePath);
        }
        catch (Exception e)
        {
            logger.NoTouch().Error(e, "写文件[{0}]异常", file.FilePath);
        }
    }
}
