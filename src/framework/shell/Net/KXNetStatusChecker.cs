using System.Collections;

namespace KXFrameWork.Common;

public sealed class KXNetStatusChecker : SingletonI<KXNetStatusChecker, INetStatusChecker>, INetStatusChecker
{
    public void Do(string reason, IKXLogger logger, string url)
    {
        KXActionMB.Instance.StartRoutine(Probe());

        IEnumerator Probe()
        {
            var request = EngineHttp.Get(url);
            yield return request;
            if (request.Result.Data is null)
                logger.Warn("检测网络断开✗ {0} {1} ~[{2}]", url, request.Result.Error, reason);
            else
                logger.Info("检测网络正常✓ {0} ~[{1}]", url, reason);
        }
    }
}
