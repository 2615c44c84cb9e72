using System.Collections;

namespace KXFrameWork.Common;

/// <summary>
/// Lets a routine of many small steps take as many of them in a frame as its time allows, instead of one. What it throws
/// ends that routine alone: the one that yielded it goes on.
/// </summary>
public static class KXCoroutineBundler
{
    /// <summary>Budgets for <c>maxMS</c>: all steps at once, or what the frame has left (<see cref="KXUtilsEx.IsOverOneFrame"/>).</summary>
    public const int NoLimit = int.MaxValue, FrameBudget = -1;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXCoroutine");
    private static int _CurrentFrameCount = -1;
    private static TimeSpan _RuninngCostThisFrame;
    private static long stepStart;

    /// <summary>The routines that wait for one that they yielded, the innermost on top.</summary>
    public sealed class CoStack : Stack<IEnumerator>
    {
        public string DeepInfo => string.Join("\r\n", this);
    }

    /// <param name="routine">May yield nothing, numbers, routines and <see cref="KXCoroutine.ForceNextFrame"/>.</param>
    /// <param name="crossPlatform">Whether that is all it may yield; otherwise the engine takes care of the rest.</param>
    /// <param name="onException">Gets what it throws; without it that is logged.</param>
    /// <param name="maxMS">Milliseconds of a frame.</param>
    public static IEnumerator Do(IEnumerator routine, bool crossPlatform = false, Action<Exception>? onException = null, int maxMS = FrameBudget)
    {
        yield return DoInnerBatched(new(), routine, crossPlatform, onException, maxMS);
    }

    public static IEnumerator DoInnerBatched(
        CoStack coStack, IEnumerator routine, bool crossPlatform, Action<Exception>? onException, int maxMS)
    {
        if (OverTime(maxMS))
            yield return null;
        while (Step(routine, onException))
        {
            switch (routine.Current)
            {
                case null or int:
                    break;
                case IEnumerator nested:
                    coStack.Push(routine);
                    yield return DoInnerBatched(coStack, nested, crossPlatform, onException, maxMS);
                    coStack.Pop();
                    break;
                case var other when crossPlatform && other != KXCoroutine.ForceNextFrame:
                    throw new Exception(
                        $"APP编程错误：KXCoroutineBundler跨平台仅仅支持yield return 0/null/IEnumerator，然而目前是 [{other.GetType()}]");
                case var other:
                    yield return other;
                    break;
            }
            if (OverTime(maxMS))
                yield return null;
        }
    }

    /// <summary>A timed step begins.</summary>
    public static void TagEnter()
    {
        if (World.Current.Time.Frame != _CurrentFrameCount)
        {
            _CurrentFrameCount = World.Current.Time.Frame;
            KXFrameCostBoard.KXCoutineCost = 0;
            _RuninngCostThisFrame = default;
        }
        stepStart = World.Current.Time.Clock.GetTimestamp();
    }

    public static void TagExit()
    {
        Mini.ThrowIfTrue(World.Current.Time.Frame != _CurrentFrameCount, "MW编程错误");
        _RuninngCostThisFrame += World.Current.Time.Clock.GetElapsedTime(stepStart);
        KXFrameCostBoard.KXCoutineCost = (float)_RuninngCostThisFrame.TotalSeconds;
    }

    /// <summary>Whether the next step has to wait for the next frame. The first of a frame never has to.</summary>
    public static bool OverTime(int maxMS) => maxMS != NoLimit && World.Current.Time.Frame == _CurrentFrameCount
        && (maxMS == FrameBudget ? KXUtilsEx.IsOverOneFrame : KXUtilsEx.ElaspsedThisFrame * 1000 > maxMS);

    private static bool Step(IEnumerator routine, Action<Exception>? onException)
    {
        TagEnter();
        try
        {
            return routine.MoveNext();
        }
        catch (Exception e)
        {
            if (onException is null)
                logger.Fatal(e, "执行Coroutine出现异常");
            else
                Mini.EatException(() => onException(e));
            return false;
        }
        finally
        {
            TagExit();
        }
    }
}
