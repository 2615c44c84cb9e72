namespace KXFrameWork.Common;

// The names that calls carry. Those that the string service knows travel as numbers.
public sealed partial class TolvarContext
{
    /// <summary>All addresses, and the names of all types that calls can carry.</summary>
    public List<string> DumpStrings()
    {
        TryInitIf();
        lock (sync)
        {
            var names = new HashSet<string>(runners.Keys, StringComparer.Ordinal);
            foreach (var (_, runner) in runners.Runners)
                runner.FillTypeNames(names);
            return [.. names];
        }
    }

    public Task RegisterStringsIfNotDisabledByAppConfig(string reason)
    {
        if (!ServiceSettings.UploadDisabled)
            return RegisterStrings(reason);
        Log.Info("当前配置禁用String上传");
        return Task.CompletedTask;
    }

    /// <summary>Sends the names to the string service in the background. Without one there is nothing to do.</summary>
    public Task RegisterStrings(string reason) => Solo<IRpcStringService>.Exists
        ? Task.Run(() => RpcStringService.Upload(this, reason)).CatchAndLogFatal(
            "无法上传KXMethod字符串列表到[" + Name + "][" + StringServiceConstHolder.StringServiceHost + "]", logger)
        : Task.CompletedTask;
}
