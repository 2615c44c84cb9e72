namespace KXProtoBuf;

/// <summary>How generated code reads a member that is no number or text: by the first of these nodes that there is.</summary>
internal readonly struct DirectMember(ProtoDecoratorBase node)
{
    /// <summary>Of a single value, such as a date.</summary>
    public readonly IValueNode? Value = (node.Next as ProtoDecoratorBase)?.Value;

    public readonly SubItemSerializer? Message = (node.Next as ProtoDecoratorBase)?.Message;

    /// <summary>Of the messages in a collection.</summary>
    public readonly SubItemSerializer? Item = (node.Next as ICollectionNode)?.Item;

    /// <summary>Reads any member.</summary>
    public readonly ProtoDecoratorBase Node = node;
}
