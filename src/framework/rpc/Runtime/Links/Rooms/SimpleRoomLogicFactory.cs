using System.Collections.Concurrent;

namespace KXFrameWork.RoomService;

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
