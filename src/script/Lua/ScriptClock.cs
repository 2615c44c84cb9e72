using System.Diagnostics;

namespace K7.GameMap;

/// <summary>
/// How long scripts may work while the game waits. Who has used his time up gets it back as time passes, so that a script which begins
/// anew in each frame can't stop the game either.
/// </summary>
/// <param name="patience">In seconds, at once.</param>
internal sealed unsafe class ScriptClock(ScriptHeap* heap, double patience)
{
    /// <summary>What a script is told that has to end.</summary>
    public const string Over = "脚本停不下来";

    private const long AtLeast = WorkTime.Second / 20;

    private readonly long allowance = (long)(patience * WorkTime.Second);
    private long spent, calledGame, ended;
    private int depth;

    public bool IsRunning => depth > 0;

    /// <summary>The script has to end. It stays so until the game has its call back.</summary>
    public bool IsOver => WorkTime.Now > heap->Deadline;

    /// <summary>A script begins, maybe within what the game does for another one.</summary>
    public void Begin()
    {
        if (depth++ > 0)
        {
            BackFromGame();
            return;
        }
        spent = Math.Max(0, spent - Stopwatch.GetElapsedTime(ended).Ticks);
        heap->Deadline = WorkTime.Now + Math.Max(allowance - spent, AtLeast);
    }

    public void End()
    {
        if (--depth > 0)
        {
            IntoGame();
            return;
        }
        spent = allowance - (heap->Deadline - WorkTime.Now);
        ended = Stopwatch.GetTimestamp();
    }

    public void IntoGame() => calledGame = WorkTime.Now;

    /// <summary>Opening a window may take its time, so only the start of what the game did is counted.</summary>
    public void BackFromGame()
    {
        if (calledGame < heap->Deadline)
            heap->Deadline += Math.Max(0, WorkTime.Now - calledGame - AtLeast);
    }

    /// <summary>Whatever runs ends now.</summary>
    public void Stop() => heap->Deadline = 0;
}
