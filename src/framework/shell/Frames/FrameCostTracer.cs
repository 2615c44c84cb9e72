using System.Text;

namespace KXFrameWork.Common;

/// <summary>Keeps the costs of the last frames, for a report.</summary>
public sealed class FrameCostTracer : IDisposable
{
    private const int Capacity = 4096;
    private static readonly float[] limits = [5, 10, 20, 40, 80];

    private readonly FixedCircularQueue<float> preRender = new(Capacity + 1), routines = new(Capacity + 1), render = new(Capacity + 1);

    public FrameCostTracer()
    {
        MWDevHelper.WarnOnce(FrameCostTracerConfig.Enabled ? "FrameCostTracer 被启用" : "FrameCostTracer 被禁用");
        if (FrameCostTracerConfig.Enabled)
            KXFrameCostBoard.OnFrameEnd += NewData;
    }

    /// <summary>In seconds.</summary>
    public void NewData(float pre, float routine, float drawing)
    {
        if (!FrameCostTracerConfig.Enabled)
            return;
        preRender.Enqueue(pre * 1000);
        routines.Enqueue(routine * 1000);
        render.Enqueue(drawing * 1000);
    }

    public void LogResult(IKXLogger logger)
    {
        if (!FrameCostTracerConfig.Enabled)
            return;
        logger.Info("渲染前耗时: " + Describe(preRender));
        logger.Info("KXC耗时: " + Describe(routines));
        logger.Info("渲染耗时: " + Describe(render));
    }

    public void Dispose() => KXFrameCostBoard.OnFrameEnd -= NewData;

    private static string Describe(FixedCircularQueue<float> costs)
    {
        var text = new StringBuilder();
        SimpleRangeCounter.DoWork(text, [.. costs], limits, 11);
        return text.ToString();
    }
}
