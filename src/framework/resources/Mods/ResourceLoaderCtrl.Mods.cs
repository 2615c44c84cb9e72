using System.Diagnostics;

namespace Corvane.ResourceManager;

public static partial class ResourceLoaderCtrl
{
    private static readonly IKXLogger restartLogger = KXLogManager.GetLogger("RLCtrl");

    /// <param name="OnAssetsChanged">Gets the loaded assets that come from somewhere else now, with their old and new source.</param>
    public static void HalfRestartResourceLoader(string reason, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null)
    {
        var clock = Stopwatch.StartNew();
        restartLogger.Info("►►► 开始半复位ResourceLoader, 原因 [{0}]", reason);
        SafeRestartResourceLoader(reason, true, OnAssetsChanged);
        ModTables.Refresh();
        restartLogger.Info("◄◄◄ 结束半复位ResourceLoader, 原因 [{0}] 耗时 {1}", reason, clock.Elapsed.FormatTimeSpanShort());
    }
}
