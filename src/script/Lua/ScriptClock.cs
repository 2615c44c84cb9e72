using System.Diagnostics;

namespace K7.GameMap;

/// <summary>
/// How long scripts may keep the game waiting. Who has used his time up gets it back as time passes, so that a script which begins anew
/// in each frame can't stop the game either.
/// </summary>
/// <param name="patience">In seconds, at once.</param>
internal sealed unsafe class ScriptClock(ScriptHeap* heap, double patience)
{
    /// <summary>What a script is told that has to end.</summary>
    public const string Over = "脚本停不下来";

    private static readonly long AtLeast = Stopwatch.Frequency / 20;

    private readonly long allowance = (long)(patience * Stopwatch.Frequency);
    private long spent, ended, calledGame;
    private int depth;

    public bool IsRunning => depth > 0;

    /// <summary>The script has to end. It stays so until the game has its call back.</summary>
    public bool IsOver => Stopwatch.GetTimestamp() > heap->Deadline;

    /// <summary>A script begins, maybe within what the game does for another one.</summary>
    public void Begin()
    {
        if (depth++ > 0)
        {
            BackFromGame();
            return;
        }
        var now = Stopwatch.GetTimestamp();
        spent = Math.Max(0, spent - (now - ended));
        heap->Deadline = now + Math.Max(allowance - spent, AtLeast);
    }

    public void End()
    {
        ended = Stopwatch.GetTimestamp();
        if (--depth > 0)
            calledGame = ended;
        else
            spent = allowance - (heap->Deadline - ended);
    }

    public void IntoGame() => calledGame = Stopwatch.GetTimestamp();

    /// <summary>Opening a window may take its time, so only the start of what the game did is counted.</summary>
    public void BackFromGame()
    {
        if (calledGame < heap->Deadline)
            heap->Deadline += Math.Max(0, Stopwatch.GetTimestamp() - calledGame - AtLeast);
    }

    /// <summary>Whatever runs ends now.</summary>
    public void Stop() => heap->Deadline = 0;
}
