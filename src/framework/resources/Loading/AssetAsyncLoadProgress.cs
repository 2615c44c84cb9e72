namespace Corvane.ResourceManager.Impl;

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
