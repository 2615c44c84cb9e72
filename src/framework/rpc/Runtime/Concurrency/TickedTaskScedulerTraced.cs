/*
 * Times the rounds of a ticked scheduler and counts an application's tasks by name. The ticking
 * thread enters through OnTickCWrapped; OnTickTraced runs the base round between two clock
 * readings, and Note turns these into last and maximum figures and one slot of a ring of rounds.
 * Readers take the figures and the ring without a lock, walking back from CurrentRunLogIndex.
 * TickedTaskAppDB stands apart from this and guards its table with a lock.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using KXFrameWork.Net;

namespace KXFrameWork.Common;

/// <summary>
/// A scheduler that keeps times of its rounds. Its thread calls <see cref="OnTickCWrapped"/>; any thread reads, and may see
/// figures that are a round apart. Times are in ticks.
/// </summary>
public abstract class TickedTaskScedulerTraced(string name, int maxProcessor, int maxAction)
    : TickedTaskSceduler(name, maxProcessor, maxAction), IHasCoverPercent
{
    /// <summary>
    /// Has to stay above MaxDumped, so that TakeLatest ends before it has gone round the ring and
    /// would take a round twice.
    /// </summary>
    private const int RunLogSize = 4096;
    private const int MaxDumped = 3000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("TickedTraced");

    private readonly BandWidthUsage coverery = new();
    private readonly TickedTaskRunLog[] runLog = new TickedTaskRunLog[RunLogSize];
    private int threadId;
    private long lastLoopEndTS;
    /// <summary>
    /// Any thread may ask, but only the ticking thread zeroes the maxima, so a reset can't collide
    /// with the updates in Note.
    /// </summary>
    private volatile bool needResetMax;

    // What the round under way sends and receives, to be noted by whoever does it.
    protected long FirstUDPTSThisLoop { get; set; }
    protected long LastUDPTSThisLoop { get; set; }
    protected int UDPSentCountThisLoop { get; set; }
    /// <summary>
    /// Keeps its value from round to round, as do the first and last input times: this class resets
    /// only the sent count and the stopwatch.
    /// </summary>
    protected int UDPInputCountThisLoop { get; set; }
    protected Stopwatch UDPSendCostSw { get; } = new();

    /// <summary>Set from the first round on, when <see cref="ThreadId"/> is known.</summary>
    protected ManualResetEventSlim ThreadIdGotEvent { get; } = new();

    /// <summary>
    /// While this is off, rounds still run, but the last and maximum figures and the ring stay as
    /// they were.
    /// </summary>
    public bool EnableTrace { get; set; } = true;

    /// <summary>0 before the first round.</summary>
    public override int ThreadId => threadId;

    /// <summary>Where the next round is noted.</summary>
    public int CurrentRunLogIndex { get; private set; }

    public int LastLoopTicks { get; private set; }
    public int MaxLoopTicks { get; private set; }

    /// <summary>The pause between two rounds.</summary>
    public int LastLoopDelay { get; private set; }
    public int MaxLoopDelay { get; private set; }

    public int LastUDPSendCost { get; private set; }
    public int MaxUDPSendCost { get; private set; }

    /// <summary>
    /// The meter gets the ticks of each round as its sizes. 2,500,000 busy ticks, divided by the
    /// 10,000,000 of a second, give 0.25.
    /// </summary>
    public double CoveredPercent => (double)coverery.SizeLastSecond / TimeSpan.TicksPerSecond;

    public string LastLoopInfo =>
        $"Last/Max: [Delay{LastLoopDelay.TicksToMS()}/{MaxLoopDelay.TicksToMS()}, " +
        $"Cost{LastLoopTicks.TicksToMS()}/{MaxLoopTicks.TicksToMS()} " +
        $"UDPCost{LastUDPSendCost.TicksToMS()}/{MaxUDPSendCost.TicksToMS()}] 覆盖 {CoveredPercent:P1}";

    /// <summary>The latest rounds, a line each, up to 2999.</summary>
    public string Last100RunLog => EnableTrace ? Dump(TakeLatest()) : "TraceDisabled";

    /// <summary>The next round starts new maxima.</summary>
    public void ResetMax() => needResetMax = true;

    public void OnTickCWrapped()
    {
        try
        {
            OnTickTraced();
        }
        catch (Exception e)
        {
            // Tasks and posted actions have their own catch in the base class, so this one gets
            // what fails around them and keeps it from the thread's loop. A round that fails in
            // OnTick leaves no entry, since Note is skipped.
            logger.FatalByInterval(60, "MW程序异常 {0}", e);
        }
    }

    private void OnTickTraced()
    {
        if (threadId == 0)
        {
            // The id is stored before the event is set, so whoever waited for the event finds it.
            // Managed thread ids are never 0, which is why 0 can mean unknown.
            threadId = Environment.CurrentManagedThreadId;
            ThreadIdGotEvent.Set();
        }
        if (!EnableTrace)
        {
            OnTick(null);
            return;
        }
        if (needResetMax)
        {
            // Cleared before the maxima are zeroed, so a request that arrives in between still
            // takes effect in the next round.
            needResetMax = false;
            MaxUDPSendCost = MaxLoopDelay = MaxLoopTicks = 0;
        }
        // Must come before OnTick, whose work adds to both; what was sent between rounds is
        // dropped here.
        UDPSendCostSw.Reset();
        UDPSentCountThisLoop = 0;
        var start = SharedG.TS;
        OnTick(null);
        Note(start, SharedG.TS);
    }

    private void Note(long start, long end)
    {
        LastLoopTicks = (int)(end - start);
        // Elapsed.Ticks has the 100 ns unit of the other figures; ElapsedTicks would count in the
        // stopwatch's own frequency.
        LastUDPSendCost = (int)UDPSendCostSw.Elapsed.Ticks;
        // The first traced round has no predecessor and keeps a delay of 0. After a round from
        // 1000 to 1300, one from 1800 to 2000 has a delay of 500 and a cost of 200.
        if (lastLoopEndTS != 0)
            LastLoopDelay = (int)(start - lastLoopEndTS);
        lastLoopEndTS = end;
        coverery.LastSize = LastLoopTicks;

        MaxLoopTicks = Math.Max(MaxLoopTicks, LastLoopTicks);
        MaxLoopDelay = Math.Max(MaxLoopDelay, LastLoopDelay);
        MaxUDPSendCost = Math.Max(MaxUDPSendCost, LastUDPSendCost);

        runLog[CurrentRunLogIndex] = new()
        {
            StartTS = start,
            Cost = LastLoopTicks,
            Margin = LastLoopDelay,
            UDPInputCount = UDPInputCountThisLoop,
            UDPInputTSFirst = FirstUDPTSThisLoop,
            UDPInputTSLast = LastUDPTSThisLoop,
            UDPSentCount = UDPSentCountThisLoop,
            UDPSendCost = LastUDPSendCost,
        };
        // Moves on only after the slot is filled, since readers start one slot before it. 4095 is
        // followed by 0, and from then on the oldest rounds are overwritten.
        CurrentRunLogIndex = (CurrentRunLogIndex + 1) % RunLogSize;
    }

    /// <summary>The newest first.</summary>
    private List<TickedTaskRunLog> TakeLatest()
    {
        var latest = new List<TickedTaskRunLog>();
        for (var i = CurrentRunLogIndex; latest.Count < MaxDumped;)
        {
            // Adding the size first keeps the remainder from going negative: from 0 the walk goes
            // on to 4095.
            i = (i + RunLogSize - 1) % RunLogSize;
            // A slot that was never written ends the walk while the ring isn't full yet.
            if (runLog[i].StartTS == 0)
                break;
            latest.Add(runLog[i]);
        }
        return latest;
    }

    private static string Dump(List<TickedTaskRunLog> latest)
    {
        if (latest.Count == 0)
            return "";
        var text = new StringBuilder("<p>\r\n");
        // Counts down to print the oldest first. The very oldest only serves as predecessor for
        // the next, so three rounds give two lines and a single one gives none.
        for (var i = latest.Count - 2; i >= 0; i--)
            Write(text, latest[i], latest[i + 1]);
        return text.Append("</p>\r\n").ToString();
    }

    private static void Write(StringBuilder text, in TickedTaskRunLog log, in TickedTaskRunLog before)
    {
        var sent = log.UDPSentCount == 0 ? "   " : $"{log.UDPSentCount:000}";
        var sendCost = log.UDPSendCost == 0 ? "      " : log.UDPSendCost.TicksToMS();
        // Packets per millisecond in whole numbers: 30 sent in 20,000 ticks give 015. A cost of 0
        // is caught before the division.
        var sendSpeed = log.UDPSentCount == 0 ? "   "
            : $"{(log.UDPSendCost == 0 ? 0 : log.UDPSentCount * TimeSpan.TicksPerMillisecond / log.UDPSendCost):000}";
        var received = log.UDPInputCount == 0 ? "    " : $"{log.UDPInputCount:0000}";
        // The second column runs from start to start, so it spans the previous round's cost and
        // the pause after it.
        text.Append(
            CultureInfo.CurrentCulture,
            $"[{log.Margin.TicksToMS()}]\t[{(log.StartTS - before.StartTS).TicksToMS()}] [{log.Cost.TicksToMS()}]\t\t" +
            $"发[{sent}]个, 用时[{sendCost}], 发速<<{sendSpeed}>>\t\t" +
            $"收[{received}]个: [{Since(log.StartTS, log.UDPInputTSFirst)}, {Since(log.StartTS, log.UDPInputTSLast)}]" +
            $"{Mark('D', log.Margin)}{Mark('C', log.Cost)}\r\n");
    }

    /// <summary>
    /// Negative when the input came before the round began; blank when no time was noted.
    /// </summary>
    private static string Since(long start, long input) => input == 0 ? "       " : (input - start).TicksToMSWithSign();

    /// <summary>Marks what took more than 2 or 4 ms.</summary>
    private static string Mark(char what, int ticks) => ticks switch
    {
        > 40000 => $" {what}4",
        > 20000 => $" {what}2",
        _ => "",
    };
}

/// <summary>
/// Filled on the ticking thread without a lock, so read it only after the task from FillSum has
/// ended.
/// </summary>
public sealed class TickedTaskSchedulerStatus
{
    // Max is the most at once, Rejected what found no room.

    public int RegisterQueueMax { get; set; }
    public long RegisterQueueRejected { get; set; }
    public int ActionQueueMax { get; set; }
    public long ActionQueueRejected { get; set; }

    /// <summary>All that were ever offered.</summary>
    public long TaskTotal { get; set; }
    public int TaskMax { get; set; }
    public int TaskNow { get; set; }

    /// <summary>How many there are of each name.</summary>
    public Dictionary<string, int> Tasks { get; set; } = [];
}

public sealed class TickedTaskAppStatus
{
    public long Total { get; set; }
    public int Now { get; set; }
    public Dictionary<string, int> Tasks { get; set; } = [];

    /// <summary>
    /// Needs Tasks to be complete, as Now is summed from it: counts of 2 and 3 give 5.
    /// </summary>
    public TickedTaskAppStatus CalcCount()
    {
        Now = Tasks.Values.Sum();
        return this;
    }
}

/// <summary>The tasks of an application by name, for those who look at what runs.</summary>
public static class TickedTaskAppDB
{
    private static readonly Dictionary<string, HashSet<ITickedTask>> tasks = [];
    private static long total;

    /// <summary>All that were ever added.</summary>
    public static long Total => Volatile.Read(ref total);

    public static void Add(ITickedTask t)
    {
        lock (tasks)
        {
            // Counts every call, while the set below holds a task only once.
            total++;
            tasks.GetOrAdd(t.NameDbgOnly ?? "", static () => []).Add(t);
        }
    }

    public static void Remove(ITickedTask t)
    {
        // Finds the task only under the name it had at Add. An emptied set stays, so Dump goes on
        // listing that name with 0.
        lock (tasks)
            tasks.GetOrAdd(t.NameDbgOnly ?? "", static () => []).Remove(t);
    }

    public static TickedTaskAppStatus Dump()
    {
        lock (tasks)
            return new TickedTaskAppStatus
            {
                Total = total,
                Tasks = tasks.ToDictionary(static one => one.Key, static one => one.Value.Count),
            }.CalcCount();
    }
}

/// <summary>What one round took, in ticks.</summary>
public struct TickedTaskRunLog
{
    /// <summary>
    /// TakeLatest takes 0 as the sign of an unused slot.
    /// </summary>
    public long StartTS;
    public int Cost;

    /// <summary>The pause before it.</summary>
    public int Margin;

    public int UDPInputCount;
    public long UDPInputTSFirst;
    public long UDPInputTSLast;
    public int UDPSentCount;
    public int UDPSendCost;
}
