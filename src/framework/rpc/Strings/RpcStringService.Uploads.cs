using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Rpc;

// New names get their numbers from the server.
public sealed partial class RpcStringService
{
    internal static async Task Upload(TolvarContext context, string reason)
    {
        var host = StringServiceConstHolder.StringServiceHost;
        if (StringServiceConstHolder.IsBasaltStringService)
            await TaskG.WaitUntilAsync(static () => ApplicationEventHub.WebServerStarted, 25).ConfigureAwait(false);
        var answer = await KXRestful.PostAsync<List<string>, Boxed<int, string>>(
            host, "BasaltStringService.Register", null, context.DumpStrings()).ConfigureAwait(false);
        var (maxId, report) = (answer!.Value1, answer.Value2 ?? "");
        logger.Debug("上传KXMethod字符串成功 " + (report.Contains("=实加0+", StringComparison.Ordinal) ? "无新增" : "有新增")
            + " [" + context.Name + " @" + reason + "]>[" + host + "][" + report + "]");
        if (TovlarCenterConfig.DownLoadWhenRegisterString)
            Solo<IRpcStringService>.One?.Download("字典上传@" + reason, maxId, false);
    }
}
