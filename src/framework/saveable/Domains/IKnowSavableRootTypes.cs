namespace KXFrameWork.SPojo;

/// <summary>Says which classes are roots, for programs that want that checked.</summary>
public interface IKnowSavableRootTypes
{
    /// <summary>Null checks nothing.</summary>
    IReadOnlyCollection<Type>? SavableRootTypes { get; }
}
