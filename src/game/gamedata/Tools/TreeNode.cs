namespace RV58.Server.Shared;

/// <summary>Something with others below it, such as a red dot that shows when one below does.</summary>
public sealed class TreeNode<T>
{
    public TreeNode() => Data = default!;

    public TreeNode(T data)
    {
        if (data is null)
        {
            KXUtils.LogError("KXTree Data can not be NULL!");
            throw new ArgumentNullException(nameof(data), "KXTree Data can not be NULL!");
        }
        Data = data;
    }

    public T Data { get; }
    public TreeNode<T>? Parent { get; set; }
    public List<TreeNode<T>> ChildNodes { get; } = [];

    /// <summary>Once is enough.</summary>
    public void AddNode(TreeNode<T> node)
    {
        if (ChildNodes.Contains(node))
            return;
        node.Parent = this;
        ChildNodes.Add(node);
    }

    public void AddNode(List<TreeNode<T>> nodes) => nodes.ForEach(AddNode);

    /// <summary>The node still knows where it was.</summary>
    public void Remove(TreeNode<T> node) => ChildNodes.Remove(node);

    public void RemoveAll() => ChildNodes.Clear();

    public void GetAllLeafNodes(ref List<TreeNode<T>> leafNodes)
    {
        if (ChildNodes.Count == 0)
            leafNodes.Add(this);
        foreach (var child in ChildNodes)
            child.GetAllLeafNodes(ref leafNodes);
    }

    public TreeNode<T> GetRoot() => Parent?.GetRoot() ?? this;
}
