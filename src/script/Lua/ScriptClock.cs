using System.Diagnostics;

namespace K7.GameMap;

/// <summary>
/// How long scripts may work while the game waits. What they use comes back slowly, so that one which begins anew in each frame can't
/// stop the game either.
/// </summary>
/// <param name="patience">In seconds, at once.</param>
internal sealed unsafe class ScriptClock(ScriptHeap* heap, double patience)
{
    /// <summary>What a script is told that has to end.</summary>
    public const string Over = "脚本停不下来";

    private const long AtLeast = WorkTime.Second / 20, SlowerBack = 4, PerLetter = 1, PerFailure = WorkTime.Second / 200;

    private readonly long allowance = (long)(patience * WorkTime.Second);
    private long spent, given, excused, calledGame, ended;
    private int depth;

    public bool IsRunning => depth > 0;

    /// <summary>The game has called it from outside of all scripts.</summary>
    public bool IsFirst => depth == 1;

    /// <summary>The script has to end. It stays so until the game has its call back.</summary>
    public bool IsOver => WorkTime.Now > heap->Deadline;

    /// <summary>All scripts together have used up what they had.</summary>
    public bool IsSpent => spent > allowance;

    /// <summary>A script begins, maybe within what the game does for another one.</summary>
    public void Begin()
    {
        if (depth++ > 0)
        {
            BackFromGame();
            return;
        }
        spent = Math.Max(0, spent - Stopwatch.GetElapsedTime(ended).Ticks / SlowerBack);
        given = Math.Max(allowance - spent, AtLeast);
        heap->Deadline = WorkTime.Now + given;
        excused = allowance / 2;
    }

    public void End()
    {
        if (--depth > 0)
        {
            IntoGame();
            return;
        }
        spent += given - (heap->Deadline - WorkTime.Now);
        ended = Stopwatch.GetTimestamp();
    }

    public void IntoGame() => calledGame = WorkTime.Now;

    /// <summary>Opening a window may take its time, so most of what the game did isn't counted, up to a limit.</summary>
    public void BackFromGame()
    {
        if (calledGame >= heap->Deadline)
            return;
        var longer = Math.Clamp(WorkTime.Now - calledGame - AtLeast, 0, excused);
        excused -= longer;
        heap->Deadline += longer;
    }

    /// <summary>The game keeps texts that scripts hand over, or writes them down. So they are paid for.</summary>
    public void PayFor(int letters) => heap->Deadline -= letters * PerLetter;

    /// <summary>The runtime never gives back what it needs for an exception on its way out of the game. Few scripts fail often.</summary>
    public void PayForFailure() => heap->Deadline -= PerFailure;

    /// <summary>Whatever runs ends now.</summary>
    public void Stop() => heap->Deadline = 0;
}
