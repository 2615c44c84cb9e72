using System.Collections.Concurrent;
using KXProtoBuf;

namespace KXFrameWork.RoomService;

/// <summary>What happens in a room, from one <see cref="RoomTask"/> to its result.</summary>
public interface IRoomLogic
{
    string StatusForManager { get; }

    /// <summary>The end of the last loop.</summary>
    DateTime LastActiveDTUtc { get; }
    long LastActiveCostTicks { get; }
    int LoopCount { get; }
    IRoomLogicDebugInfo DebugInfo { get; }
    string RoomTaskPK { get; }

    /// <summary>Ends with the room, with its result.</summary>
    Task<string> MainTask { get; }

    /// <summary>Somebody wants to come in.</summary>
    /// <returns>False when it is plain from the data that he can't.</returns>
    bool OnProcessQuickKnock(byte[] data, int offset, int size, object? validationState);

    /// <summary>Somebody wants to come in, and gets his answer through the processor.</summary>
    void OnProcessKnock(
        object? validationState, byte[] data, int offset, int size, IHandShakeValidatorResultProcessor processor);

    Task<string> RunAsync();

    /// <param name="clientSetupData">What the room tells its clients, as JSON.</param>
    void Init(RoomTask rt, out string? clientSetupData);
}

/// <summary>Makes the room that a task orders.</summary>
public interface IRoomLogicFactory
{
    IReadOnlyList<string> SupportedRoomLogicTypes { get; }
    event Action? LogicsChanged;
    void InvokeChanged();
    bool IsThisTypeSupported(string PK);

    /// <inheritdoc cref="IRoomLogic.Init"/>
    IRoomLogic Create(RoomTask rt, out string? clientSetupData);
}

/// <summary>Makes rooms of one kind.</summary>
public interface IRoomLogicWorkShop
{
    /// <summary>The kind, as <see cref="RoomTask.RoomLogicPK"/> names it.</summary>
    string PK { get; }

    /// <inheritdoc cref="IRoomLogic.Init"/>
    IRoomLogic CreateRoomLogic(RoomTask rt, out string? clientSetupData);
}

/// <summary>Knows a work shop for each kind of room. Any thread may ask it or add to it.</summary>
public class SimpleRoomLogicFactory : IRoomLogicFactory
{
    /// <summary>The process's own, empty at first.</summary>
    public static readonly SimpleRoomLogicFactory I = new();

    private readonly ConcurrentDictionary<string, IRoomLogicWorkShop> workShops = new();

    public SimpleRoomLogicFactory(params IEnumerable<IRoomLogicWorkShop> workShops) => Init(workShops);

    public event Action? LogicsChanged;

    public IReadOnlyList<string> SupportedRoomLogicTypes => [.. workShops.Keys];

    public void Init(IEnumerable<IRoomLogicWorkShop> workShops)
    {
        foreach (var workShop in workShops)
            Add(workShop);
    }

    public SimpleRoomLogicFactory Register(string pk, Func<IRoomLogic> factory) =>
        Add(new SimpleRoomLogicWorkShop(pk, factory));

    public SimpleRoomLogicFactory Register<T>(string pk) where T : IRoomLogic, new() => Add(new SimpleRoomLogicWorkShop<T>(pk));

    /// <summary>Replaces the one that was there.</summary>
    public SimpleRoomLogicFactory RegisterForced(string pk, Func<IRoomLogic> factory)
    {
        workShops[pk] = new SimpleRoomLogicWorkShop(pk, factory);
        return this;
    }

    /// <inheritdoc cref="RegisterForced"/>
    public SimpleRoomLogicFactory RegisterForced<T>(string pk) where T : IRoomLogic, new() =>
        RegisterForced(pk, static () => new T());

    public SimpleRoomLogicFactory ModifyAndNotify<T>(string pk) where T : IRoomLogic, new()
    {
        RegisterForced<T>(pk);
        InvokeChanged();
        return this;
    }

    public void InvokeChanged() => LogicsChanged?.Invoke();
    public bool IsThisTypeSupported(string PK) => workShops.ContainsKey(PK);

    public IRoomLogic Create(RoomTask rt, out string? clientSetupData) =>
        workShops.TryGetValue(rt.RoomLogicPK ?? "", out var workShop)
            ? workShop.CreateRoomLogic(rt, out clientSetupData)
            : throw new Exception($"程序编写错误：在SimpleRoomLogicFactory.Create前确定支持此类型 #{rt.RoomLogicPK}");

    private SimpleRoomLogicFactory Add(IRoomLogicWorkShop workShop)
    {
        Mini.ThrowIfFalse(
            workShops.TryAdd(workShop.PK, workShop),
            "程序运行环境配置错误或者编程错误：有重复的RoomLogicFactory存在：PK=[{0}]", workShop.PK);
        return this;
    }
}

public sealed class SingleTypeRoomLogicFactory<T>(string PK) : SimpleRoomLogicFactory(new SimpleRoomLogicWorkShop<T>(PK))
    where T : IRoomLogic, new();

public class SimpleRoomLogicWorkShop(string pk, Func<IRoomLogic> factory) : IRoomLogicWorkShop
{
    public string PK => pk;

    public IRoomLogic CreateRoomLogic(RoomTask rt, out string? clientSetupData)
    {
        var logic = factory();
        logic.Init(rt, out clientSetupData);
        return logic;
    }
}

public sealed class SimpleRoomLogicWorkShop<T>(string pk) : SimpleRoomLogicWorkShop(pk, static () => new T())
    where T : IRoomLogic, new();

public interface IRoomLogicDebugInfo
{
    /// <summary>The time spent in loops.</summary>
    long TotalTicks { get; }

    /// <summary>How long loops took: how many up to 1 ms, up to 2 ms and so on, and the longest.</summary>
    string LoopCostRange { get; }
}

/// <summary>Times the loops of a room. One thread drives them, any thread reads.</summary>
public sealed class RoomLogicDebugInfoHelper : IRoomLogicDebugInfo
{
    private readonly IntRangeCounter loopCosts = new(4096, stopOnOverFlow: false);
    private long lastEndTS;
    private long beginTS;
    private bool looping;

    public DateTime LastActiveDTUtc => SharedG.TS2DateTime(lastEndTS);
    public long LastActiveCostTicks { get; private set; }
    public int LoopCount { get; private set; }
    public long TotalTicks { get; private set; }

    /// <summary>For the room's owner.</summary>
    public IRoomLogicDebugInfo? DebugInfo { get; set; }

    public string LoopCostRange
    {
        get
        {
            lock (loopCosts)
                return loopCosts.GetResult("Loop耗时：", [1, 2, 4, 8, 16, 32]);
        }
    }

    /// <summary>Within a loop this does nothing.</summary>
    public void TriggerNewLoop()
    {
        if (looping)
            return;
        looping = true;
        beginTS = SharedG.TS;
        LoopCount++;
    }

    public void EndLoop()
    {
        if (!looping)
            return;
        looping = false;
        lastEndTS = SharedG.TS;
        LastActiveCostTicks = lastEndTS - beginTS;
        TotalTicks += LastActiveCostTicks;
        lock (loopCosts)
            loopCosts.NewData(LastActiveCostTicks.InterToMSI());
    }
}

/// <summary>A running room, for those who watch over the server.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class RoomLogicRunningInfo
{
    public RoomTask? RoomTask { get; set; }
    public string? RoomLogicType { get; set; }
    public RoomEndPoint? RoomEndPoint { get; set; }
    public string? CostRange { get; set; }
    public string? Coverage { get; set; }
    public string? StatusForManager { get; set; }
    public string? LastActive { get; set; }
    public string? LastCost { get; set; }
    public string? Life { get; set; }
    public int LifeSeconds { get; set; }
    public int LoopCount { get; set; }
    public int PlayerCount { get; set; }
    public string? URL { get; set; }

    /// <summary>From loop to loop on average, -1 before the first.</summary>
    [ProtoIgnore]
    public int LoopIntervalMS => LoopCount == 0 ? -1 : (int)(LifeSeconds * 1000L / LoopCount);
}
