using System.Collections;

namespace KXFrameWork.Common.Test;

/// <summary>Routines in routines, many steps to a frame; after a second all of them end with the outer one.</summary>
public sealed class KXCoroutineBundlerFixture
{
    private const int BudgetMS = 30, WorkMS = 10;

    public void DoWork(Engine.Component mb)
    {
        var routine = mb.StartRoutine(KXCoroutineBundler.Do(Test0(), maxMS: BudgetMS));
        mb.StartRoutine(StopMe(routine));
    }

    private static IEnumerator StopMe(Routine routine)
    {
        yield return Wait.For(1);
        routine.Stop();
    }

    private static IEnumerator Test0()
    {
        KXUtils.Log("A");
        yield return 0;
        KXUtils.Log("B");
        yield return 0;
        yield return Wait.For(0.5f);
        for (var i = 0; i < 10; i++)
        {
            Thread.Sleep(WorkMS);
            KXUtils.Log("C {0}", i);
            yield return 0;
        }
        for (var i = 0; i < 3; i++)
        {
            KXUtils.Log("Before WaitForSeconds(0)");
            yield return Wait.For(0);
            KXUtils.Log("After WaitForSeconds(0)");
        }
        for (var i = 0; i < 10; i++)
            yield return Say("甲", "乙", "丙", Test2);
    }

    private static IEnumerator Test2() => Say("AAA", "BBB", "CCC", null);

    private static IEnumerator Say(string first, string second, string third, Func<IEnumerator>? then)
    {
        KXUtils.Log(first);
        yield return 0;
        KXUtils.Log(second);
        yield return Wait.For(0.5f);
        KXUtils.Log(third);
        yield return 0;
        for (var i = 0; i < 3 && then is not null; i++)
            yield return then();
    }
}
