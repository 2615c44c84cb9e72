namespace Corvane.ResourceManager.Impl;

/// <summary>How far the loads are that are on their way, for loading screens, and what the last ones took.</summary>
public static class ProgressHolder
{
    private const int Remembered = 1024;

    private static readonly List<AssetAsyncLoadProgress> loading = [];
    private static readonly Queue<(int Count, string Path, string Cost)> loaded = new();

    /// <summary>One load on its way.</summary>
    /// <param name="Weight">Its share, compared with the others.</param>
    /// <param name="Progress">How far it is, 0 to 1.</param>
    public sealed record AssetAsyncLoadProgress(float Weight, string Path, Func<float> Progress, long Start);

    /// <summary>How far all of them together are; 1 when there is none.</summary>
    public static float Percent => loading.Sum(static one => one.Weight) is > 0 and var whole
        ? loading.Sum(static one => one.Weight * one.Progress()) / whole
        : 1;

    public static AssetAsyncLoadProgress Start(float weight, string path, Func<float> progress)
    {
        var started = new AssetAsyncLoadProgress(weight, path, progress, SharedG.TS);
        loading.Add(started);
        return started;
    }

    public static void End(AssetAsyncLoadProgress progress, int loadedCount)
    {
        if (!loading.Remove(progress))
            return;
        if (loaded.Count == Remembered)
            loaded.Dequeue();
        loaded.Enqueue((loadedCount, progress.Path, SharedG.SinceStr(progress.Start)));
    }

    public static string DumpLoading() => string.Join("\r\n", loading.Select(static one => "{0:P2} {1}".f(one.Weight * one.Progress(), one.Path)));
    public static string DumpLoaded() => string.Join("\r\n", loaded.Select(static one => $"{one.Count} {one.Cost} \t{one.Path}"));
}
