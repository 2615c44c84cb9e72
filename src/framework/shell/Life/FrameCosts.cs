using System.Text;

namespace KXFrameWork.Common;

/// <summary>What the current frame has cost so far, in seconds.</summary>
public static class KXFrameCostBoard
{
    /// <summary>Before anything was drawn, without <see cref="KXCoutineCost"/>.</summary>
    public static float PreRenderCost { get; set; }

    public static float RenderCost { get; set; }

    /// <summary>The routines that <see cref="KXCoroutineBundler"/> runs.</summary>
    public static float KXCoutineCost { get; set; }

    /// <summary>The drawing of the frame before.</summary>
    public static float LastRenderCost { get; private set; }

    /// <summary>With the costs before drawing, of routines and of drawing.</summary>
    public static event Action<float, float, float>? OnFrameEnd;

    /// <summary>A frame begins.</summary>
    public static void Clear()
    {
        LastRenderCost = RenderCost;
        PreRenderCost = RenderCost = KXCoutineCost = 0;
    }

    /// <summary>A frame ends.</summary>
    public static void Trigger()
    {
        if (KXFrameCostBoardConfig.Enabled)
            OnFrameEnd?.Invoke(PreRenderCost, KXCoutineCost, RenderCost);
    }
}

public static class KXFrameCostBoardConfig
{
    /// <summary>Somebody wants to hear what each frame cost.</summary>
    public static bool Enabled { get; set; }
}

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

public static class FrameCostTracerConfig
{
    public static bool Enabled { get; set; }
}

/// <summary>The frame in which something was made.</summary>
public readonly record struct FrameCountCer(int FC)
{
    public static FrameCountCer New => new(World.Current.Time.Frame);

    /// <summary>In frames.</summary>
    public int Age => World.Current.Time.Frame - FC;
}
