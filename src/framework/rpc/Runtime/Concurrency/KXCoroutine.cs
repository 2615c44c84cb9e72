using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Runs routines that were written for the frame loop where there is none: at once, to the end.</summary>
public sealed class KXCoroutine
{
    /// <summary>A routine yields this when the next step has to wait for the next frame.</summary>
    public static readonly KXCoroutine ForceNextFrame = new();

    private KXCoroutine() { }

    /// <summary>Whatever a routine yields to wait for something outside is an error here.</summary>
    public static void Start(IEnumerator routine)
    {
        using var end = routine as IDisposable;
        while (routine.MoveNext())
            switch (routine.Current)
            {
                case IEnumerator nested:
                    Start(nested);
                    break;
                case null or int or KXCoroutine:
                    break;
                case var other:
                    throw new AppCodeBugException(
                        $"应用编程错误:  KXCoroutine仅仅支持 0、null、嵌套的IEnumerator和ForceNextFrame，而不是 [{other}]");
            }
    }
}
