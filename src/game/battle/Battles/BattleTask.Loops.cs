namespace K7.BattleSystem;

public sealed partial class BattleTask
{
    private const float LongestPassSeconds = 1;

    /// <summary>Shows a recorded battle again instead of fighting one.</summary>
    public void PlayRecord(byte[] recordData)
    {
        (isRecordPlaying, isReady) = (true, true);
        Battle.Start(true);
        TestTimeScale(1, false);
        Battle.MessageSender.Init();
        Run("Replay", () => Feed(RecordData.Load(recordData)));
    }

    private void StartLoops()
    {
        Run("Update", () => Loop(() => UpdateMs, UnlessPaused(Update)));
        Run("ObservableUpdate", () => Loop(() => UpdateMs, UnlessPaused(UpdateTimers)));
        Run("Sync", () => Loop(() => SYNC_MS, _ => SyncIfReady()));
    }

    /// <summary>Whoever has paused the battle finds nothing changed afterwards, also by a pass that was due already.</summary>
    private Action<float> UnlessPaused(Action<float> pass) => seconds =>
    {
        lock (Gate)
        {
            if (!isPause)
                pass(seconds);
        }
    };

    private static void Run(string name, Func<Task> loop) => Task.Run(async () =>
    {
        try
        {
            await loop();
            logger.Debug("BattleTask.{0}正常退出", name);
        }
        catch (Exception e)
        {
            logger.Error(e, "BattleTask.{0}异常", name);
        }
    });

    /// <summary>
    /// A late pass is a longer one: no time is lost. Time that the battle is paused doesn't count, and when the machine has slept it
    /// goes on where it was.
    /// </summary>
    private async Task Loop(Func<int> period, Action<float> pass)
    {
        while (!isStoped)
        {
            if (isPause || !isBegan)
            {
                await Wait(UPDATE_MS);
                continue;
            }
            var began = clock.GetTimestamp();
            await Wait(period());
            if (!isStoped)
                pass(MathF.Min((float)clock.GetElapsedTime(began).TotalSeconds, LongestPassSeconds) * timeScale);
        }
    }

    private void SyncIfReady()
    {
        lock (Gate)
        {
            if (isReady)
                BattleSync();
        }
    }

    private async Task Feed(Queue<RecordFrame> frames)
    {
        var previous = 0.0;
        while (isReady && frames.TryDequeue(out var frame))
        {
            var wait = (int)Math.Round(frame.F - previous);
            if (wait > 0)
                await Wait(wait);
            previous = frame.F;
            Battle.SendMsg(frame.D!);
        }
    }

    private Task Wait(int milliseconds) => Task.Delay(TimeSpan.FromMilliseconds(milliseconds), clock);
}
