namespace KXProtoBuf;

// What the nodes of one run share: boxes, and who is ready to take them.
public sealed partial class ProtoReader
{
    private const int MostContainers = 128;
    private const int MostBoxes = 128;

    /// <summary>
    /// Whoever reads values on behalf of a container pushes whether the container takes pooled boxes, and pops it again.
    /// </summary>
    public readonly KXEasyStack<bool> ContainerKXBoxConsumerStack = new("ProtoReader", MostContainers);

    public readonly KXBoxedIntPool BoxedIntPool = new(MostBoxes);

    /// <summary>Counts the pooled lists that collections use while they are read.</summary>
    public readonly IKXCounter PooledListCounter = new DefaultKXCounter();

    /// <summary>For calls by reflection.</summary>
    public readonly object?[] ObjArgs = new object?[1];

    public bool CanContainerConsumeKXBox => ContainerKXBoxConsumerStack.Empty || ContainerKXBoxConsumerStack.Peek();
    public bool CanProduceKXBox => MWPBConfig.EnableKXBoxProducer && CanContainerConsumeKXBox;
    public bool CanProduceKXStructBox => MWPBConfig.EnableKXStructBoxProducer && CanContainerConsumeKXBox;
}
