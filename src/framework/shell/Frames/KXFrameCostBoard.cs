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
