namespace KXProtoBuf;

// What the nodes of one run share: boxes, and who is ready to take them.
public sealed partial class ProtoReader
{
    /// <summary>No message lies in more of them: a member, its list or dictionary, and what stands for another type.</summary>
    private const int MostContainers = 4 * (MostDepth + 1);

    private const int MostBoxes = 128;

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
            RunStatus.BoxedIntPoolStatus.Combine(BoxedIntPool.TheStatus);
        if (PooledListCounter.Touched == 0)
            return;
        RunStatus.MaxPooledListCount = Math.Max(RunStatus.MaxPooledListCount, PooledListCounter.MaxCount);
        RunStatus.MaxPooledListSize = Math.Max(RunStatus.MaxPooledListSize, PooledListCounter.MaxSize);
        RunStatus.TotalPooledListCount += PooledListCounter.Touched;
    }
}
