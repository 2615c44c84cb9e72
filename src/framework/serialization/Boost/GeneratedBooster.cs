using System.Collections;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>What all classes of generated accessors have in common.</summary>
public abstract class GeneratedBooster : IDefaultProtobufBooster
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");
    private static readonly object[] plain = ["", true, 1, 1u, 1L, 1.0, new byte[1]];

    // Of all threads, which don't wait for each other: close, not exact.

    /// <summary>Objects, lists, and structs in pooled boxes and in ordinary ones.</summary>
    public int NewCount, NewListCount, NewStructKXBoxCount, StructOldBoxCount;

    public int SetCount, GetCount;

    /// <summary>Numbers and structs that came in ordinary boxes.</summary>
    public int DeBoxCount, StructDeBoxCount;

    /// <summary>How often the counts began anew.</summary>
    public int Version { get; private set; }

    public bool IsStructPoolComplete => Pools.All(static one => one.TheStatus.Complete);

    public string StructPoolUsage
    {
        get
        {
            var all = new KXPoolStatus();
            foreach (var one in Pools)
                all.Combine(one.TheStatus);
            return "结构池" + all.InfoEx;
        }
    }

    public string Usage =>
        "#{4} NewClass[{0:N0}] NewList[{1:N0}] Set[{2:N0}] Get[{3:N0}] 新结构[{8:N0}预分配/{7:N0}取] 旧结构Box[{9:N0}] 旧DeBox{5} {6}".f(
            NewCount, NewListCount, SetCount, GetCount, Version,
            DeBoxCount + StructDeBoxCount == 0 ? "无" : "[{0:N0}数值/{1:N0}结构]".f(DeBoxCount, StructDeBoxCount), StructPoolUsage,
            NewStructKXBoxCount, Pools.Sum(static one => one.FullCollectionSize), StructOldBoxCount);

    protected KXPoolAbstract2[] Pools { get; init; } = [];

    public abstract void Do(Booster booster);

    public void ResetUsage()
    {
        NewCount = NewListCount = NewStructKXBoxCount = StructOldBoxCount = SetCount = GetCount = DeBoxCount = StructDeBoxCount = 0;
        foreach (var one in Pools)
            one.Reset();
        Version++;
    }

    public void ResetPoolBuffer()
    {
        foreach (var one in Pools)
            one.ResetBuffer();
    }

    public void WarmUp(bool trace, out float t1, out float t2)
    {
        t1 = WarmUp(trace, "预热分割线");
        t2 = WarmUp(trace, "预热完成");
        RuntimeTypeModel.Default.RunStatus.WarmUpCompleted = true;
    }

    /// <summary>Values of all types.</summary>
    protected virtual IEnumerable<object> Samples => [];

    /// <summary>Samples that the program adds.</summary>
    protected virtual IExtraObjectsToWarmUp? ExtraSamples => null;

    // What accessors are made of.

    protected object New(object made)
    {
        NewCount++;
        return made;
    }

    protected IList NewList(IList made)
    {
        NewListCount++;
        return made;
    }

    /// <param name="pooled">In a pooled box.</param>
    protected object Box<T>(KXStructBoxPool<T> pool, bool pooled, T value = default) where T : struct
    {
        (pooled ? ref NewStructKXBoxCount : ref StructOldBoxCount)++;
        return pooled ? pool.Spawn(value) : value;
    }

    protected object? Get(object? value)
    {
        GetCount++;
        return value;
    }

    protected object? Set(object? value)
    {
        SetCount++;
        return value;
    }

    protected T SetNumber<T>(object? value) where T : unmanaged
    {
        SetCount++;
        if (value is KXBoxedInt box)
            return box.CastAndReturn<T>();
        DeBoxCount++;
        return (T)value!;
    }

    protected T SetStruct<T>(object? value) where T : struct
    {
        SetCount++;
        if (value is KXStructBox<T> box)
            return box.Take();
        StructDeBoxCount++;
        return (T)value!;
    }

    protected void Count(int sets, int gets)
    {
        SetCount += sets;
        GetCount += gets;
    }

    /// <summary>Reads a member that is no number or text.</summary>
    /// <returns>False when there is nothing to store: <paramref name="current"/> was changed in place.</returns>
    protected static bool TryRead<T>(DirectMembers members, int member, T? current, ProtoReader reader, out T? value) where T : notnull
    {
        ref readonly var its = ref members[member];
        if (typeof(T).IsValueType && its.Value is not null)
            value = Unsafe.As<ValueSerializer<T>>(its.Value).ReadValue(reader);
        else if (!typeof(T).IsValueType && its.Message?.Direct is { } message)
            value = (T)message.ReadMessage(current, reader);
        else
            return Unsafe.As<MemberDecorator<T>>(its.Node).TryRead(current, reader, out value);
        return true;
    }

    /// <inheritdoc cref="TryRead{T}(DirectMembers, int, T?, ProtoReader, out T?)"/>
    protected static bool TryRead<T>(DirectMembers members, int member, T? current, ProtoReader reader, out T? value) where T : struct
    {
        ref readonly var its = ref members[member];
        value = its.Value is null
            ? (T?)reader.ReadOrdinary(its.Node.Next, current)
            : Unsafe.As<ValueSerializer<T>>(its.Value).ReadValue(reader);
        return value is not null;
    }

    /// <inheritdoc cref="TryRead{T}(DirectMembers, int, T?, ProtoReader, out T?)"/>
    protected bool TryRead<T>(DirectMembers members, int member, List<T>? current, ProtoReader reader, out List<T>? value) where T : class
    {
        ref readonly var its = ref members[member];
        if (its.Item?.Direct is not { } message)
            return TryRead<List<T>>(members, member, current, reader, out value);
        var known = its.Node.Next.RequiresOldValue ? current : null;
        value = known ?? new(reader.CountMessages());
        var field = reader.FieldNumber;
        do
            value.Add((T)message.ReadMessage(null, reader));
        while (reader.TryReadFieldHeader(field));
        if (known is null)
            NewListCount++;
        return known is null;
    }

    /// <inheritdoc cref="TryRead{T}(DirectMembers, int, T?, ProtoReader, out T?)"/>
    protected static bool TryRead<T>(DirectMembers members, int member, T[]? current, ProtoReader reader, out T[]? value) where T : class
    {
        ref readonly var its = ref members[member];
        if (its.Item?.Direct is not { } message || reader.RunStatus.IncludeArrayCreate)
            return TryRead<T[]>(members, member, current, reader, out value);
        var count = its.Node.Next.RequiresOldValue && current is not null ? current.Length : 0;
        value = new T[count + reader.CountMessages()];
        if (count > 0)
            current!.CopyTo(value, 0);
        var field = reader.FieldNumber;
        do
        {
            // The buffer may not have told of all.
            if (count == value.Length)
                Array.Resize(ref value, count * 2);
            value[count++] = (T)message.ReadMessage(null, reader);
        }
        while (reader.TryReadFieldHeader(field));
        if (count < value.Length)
            Array.Resize(ref value, count);
        return true;
    }

    /// <summary>As the other, for a struct that has pooled boxes.</summary>
    protected bool TryRead<T>(DirectMembers members, int member, KXStructBoxPool<T> pool, T current, ProtoReader reader, out T value) where T : struct
    {
        if (members[member].Message?.Direct is not { } message)
            return TryRead(members, member, current, reader, out value);
        NewStructKXBoxCount++;
        value = current;
        message.ReadMessage(ref value, pool, reader);
        return true;
    }

    /// <summary>The struct in its pooled box, or in an ordinary one.</summary>
    protected static ref T Unbox<T>(object target) where T : struct
    {
        if (target is KXStructBox<T> box)
            return ref box.Value;
        return ref Unsafe.Unbox<T>(target);
    }

    private float WarmUp(bool trace, string title)
    {
        using var timer = ExeTimerS.Get();
        foreach (var one in Samples.Concat(plain).Concat(ExtraSamples?.Objects ?? []))
        {
            Serializer.SafeDeepClone(one, logger);
            // Plain values and enums are copied without it, but calls ask for it.
            RuntimeTypeModel.Default.GetKey(one.GetType());
        }
        var seconds = (float)timer.Seconds;
        if (trace)
            Mini.Info("_________________________________PB" + title + "[{0}]_________________________________________", timer.ElapsedStr);
        return seconds;
    }
}

/// <summary>Accessors of one type, for which the build writes none.</summary>
public abstract class AbstractKXBoostHelper<T> : IKXBoostHelper where T : class
{
    /// <summary>What the accessors are for, while they are registered.</summary>
    protected Booster Booster { get; private set; } = null!;

    public virtual void Do(Booster booster)
    {
        Booster = booster;
        DoInner();
    }

    /// <summary>Registers them, with the methods below.</summary>
    protected abstract void DoInner();

    protected void Register(Func<T> fac, Func<int, List<T>> listFac)
    {
        Booster.RegisterNew(typeof(T), _ => fac());
        Booster.RegisterListNew(typeof(List<T>), count => listFac(count));
    }

    protected void Register(string name, Action<T, string?> setter) => Set(name, (target, value) => setter(target, (string?)value));

    protected void Register(string name, Action<T, int> setter) =>
        Set(name, (target, value) => setter(target, KXBoxedInt.SmartCastAndReturn(value!)));

    protected void Register(string name, Action<T, bool> setter) =>
        Set(name, (target, value) => setter(target, value is KXBoxedInt box ? box.CastAndReturn_bool() : (bool)value!));

    protected void RegisterList<TItem>(string name, Action<T, List<TItem>?> setter) =>
        Set(name, (target, value) => setter(target, value as List<TItem>));

    private void Set(string name, Action<T, object?> setter) =>
        Booster.RegisterSet(typeof(T), name, (target, value) => setter((T)target, value));
}
