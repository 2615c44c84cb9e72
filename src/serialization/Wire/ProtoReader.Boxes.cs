namespace KXProtoBuf;

// What the nodes of one run share: boxes, and who is ready to take them.
public sealed partial class ProtoReader
{
    /// <summary>No message lies in more of them: a member, its list or dictionary, and what stands for another type.</summary>
    private const int MostContainers = 4 * (MostDepth + 1);

    private const int MostBoxes = 128;

    private GeneratedBooster? counted;
    private int countedVersion;
    private BoosterCounts? accessorCounts;

    /// <summary>
    /// Whoever reads values on behalf of a container pushes whether the container takes pooled boxes, and pops it again.
    /// </summary>
    public readonly KXEasyStack<bool> ContainerKXBoxConsumerStack = new("ProtoReader", MostContainers);

    public readonly KXBoxedIntPool BoxedIntPool = new(MostBoxes);

    /// <summary>Counts the pooled lists that collections use while they are read.</summary>
    public readonly IKXCounter PooledListCounter = new DefaultKXCounter();

    public bool CanContainerConsumeKXBox => ContainerKXBoxConsumerStack.Empty || ContainerKXBoxConsumerStack.Peek();
    public bool CanProduceKXBox => MWPBConfig.EnableKXBoxProducer && CanContainerConsumeKXBox;
    public bool CanProduceKXStructBox => MWPBConfig.EnableKXStructBoxProducer && CanContainerConsumeKXBox;

    /// <summary>Reads a value for somebody who takes no pooled box.</summary>
    internal object? ReadOrdinary(IProtoSerializer node, object? current)
    {
        ContainerKXBoxConsumerStack.Push(false);
        var read = node.Read(node.RequiresOldValue ? current : null, this);
        ContainerKXBoxConsumerStack.Pop();
        return read;
    }

    /// <summary>Where these accessors count for the reader's thread, until they begin anew.</summary>
    internal BoosterCounts CountsOf(GeneratedBooster accessors)
    {
        if (!ReferenceEquals(accessors, counted) || accessors.Version != countedVersion)
            (counted, countedVersion, accessorCounts) = (accessors, accessors.Version, accessors.Of(threadId));
        return accessorCounts!;
    }

    private void OpenBoxes()
    {
        PooledListCounter.ResetMaxAndTouched();
        BoxedIntPool.TheStatus.Reset();
    }

    /// <summary>What is still out has been kept by a node, which the next message would notice in strange ways.</summary>
    private void CloseBoxes(bool exceptionHappened)
    {
        if (!exceptionHappened)
        {
            if (!BoxedIntPool.TheStatus.Complete)
                throw new Exception($"MW编程错误，PBReader销毁时IntPool不完整 [{BoxedIntPool.TheStatus.InfoEx}]");
            if (PooledListCounter.Count != 0)
                throw new Exception("MW编程错误，PBReader销毁时PooledListCounter非空");
            if (ContainerKXBoxConsumerStack.NotEmpty)
                throw new Exception("MW编程错误，PBReader销毁时ContainerKXBoxConsumerStack非空");
        }
        if (BoxedIntPool.TheStatus.Spawned > 0)
            Counts.BoxedIntPoolStatus.Combine(BoxedIntPool.TheStatus);
        if (PooledListCounter.Touched == 0)
            return;
        Counts.MaxPooledListCount = Math.Max(Counts.MaxPooledListCount, PooledListCounter.MaxCount);
        Counts.MaxPooledListSize = Math.Max(Counts.MaxPooledListSize, PooledListCounter.MaxSize);
        Counts.TotalPooledListCount += PooledListCounter.Touched;
    }
}
