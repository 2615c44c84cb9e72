namespace KXFrameWork.SPojo.TestCase;

/// <inheritdoc/>
public sealed class RunTimeDataDetailLogImpl : SingletonI<RunTimeDataDetailLogImpl, IRunTimeDataDetailLog>, IRunTimeDataDetailLog
{
    public void Init(string path, bool enabled) => RunTimeDataDetailLog.Init(path, enabled);
}
