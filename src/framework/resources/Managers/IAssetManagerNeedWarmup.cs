using System.Collections;

namespace Corvane.ResourceManager;

public interface IAssetManagerNeedWarmup
{
    bool NeedWarmup();

    /// <summary>The warm-up in small steps; null when there is nothing to do.</summary>
    IEnumerator? Warmup();
    void WarmupSync();
}
