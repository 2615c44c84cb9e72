namespace Corvane.ResourceManager.Impl;

/// <summary>How far the loads are that are on their way, for loading screens, and what the last ones took.</summary>
public static class ProgressHolder
{
    private const int Remembered = 1024;

    private static readonly List<AssetAsyncLoadProgress> loading = [];
    private static KXPoolStatus status;
    private static readonly Queue<(int Count, string Path, string Cost)> loaded = new();

    /// <summary>How far all of them together are; 1 when there is none.</summary>
    public static float Percent => loading.Sum(static one => one.Weight) is > 0 and var whole
        ? loading.Sum(static one => one.ProgressWeighed) / whole
        : 1;

    /// <summary>How many were begun, and how many have ended.</summary>
    public static KXPoolStatus Status => status;

    public static AssetAsyncLoadProgress Start(float weight, string path)
    {
        var started = new AssetAsyncLoadProgress(weight, path);
        loading.Add(started);
        status.Spawned++;
        return started;
    }

    public static void End(AssetAsyncLoadProgress progress, int loadedCount)
    {
        if (!loading.Remove(progress))
            return;
        status.Returned++;
        if (loaded.Count == Remembered)
            loaded.Dequeue();
        loaded.Enqueue((loadedCount, progress.Path, progress.Cost));
    }

    public static string DumpLoading() => string.Join("\r\n", loading.Select(static one => "{0:P2} {1}".f(one.ProgressWeighed, one.Path)));
    public static string DumpLoaded() => string.Join("\r\n", loaded.Select(static one => $"{one.Count} {one.Cost} \t{one.Path}"));
}

/// <summary>One load on its way.</summary>
/// <param name="weight">Its share, compared with the others.</param>
/// <param name="path">What is loaded.</param>
public sealed class AssetAsyncLoadProgress(float weight, string path)
{
    private readonly long start = SharedG.TS;
    private Func<float>? part;

    public float Weight => weight;
    public string Path => path;
    public float ProgressWeighed => weight * (part?.Invoke() ?? 0);
    internal string Cost => SharedG.SinceStr(start);

    /// <summary>From now on it is as far as this one.</summary>
    public Loading<T> Follow<T>(Loading<T> loading) where T : class
    {
        part = () => loading.Progress;
        return loading;
    }

    /// <summary>As far as all of these together.</summary>
    public void Follow<T>(IReadOnlyCollection<Loading<T>> loadings) where T : class =>
        part = () => loadings.Count == 0 ? 1 : loadings.Average(static one => one.Progress);
}
