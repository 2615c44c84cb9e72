namespace KXProtoBuf;

internal interface ICollectionNode
{
    /// <summary>What reads an item, if all items are messages and go into a new collection or behind the others.</summary>
    SubItemSerializer? Item { get; }
}
